/*
 * Tests the form that sends a file: what it demands before sending, which fields go out, and how
 * it takes failures and repeated submits. fillForm renders the page and fills the text fields but
 * leaves out the file, so a test decides when the form is complete.
 */
import { expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { failure, laterAnswer, startWith } from "../common/actions/fixture";
import { Theme } from "../common/components/frame/Theme";
import { SendMeshPage } from "./SendMeshPage";

const SEND = "upload /meshQueue/sendMeshFile";

const submit = page.getByRole("button", { name: "Submit" });

async function fillForm(): Promise<void> {
  await render(
    <Theme>
      <SendMeshPage />
    </Theme>,
  );
  await page.getByLabelText("MESH Mailbox").fill("X26OT001");
  await page.getByLabelText("Workflow ID").fill("TOC_FHIR_LETTER");
  await page.getByLabelText("Subject").fill("Test");
}

const chooseFile = () => page.getByLabelText("Attachment").upload(new File(["<Bundle/>"], "letter.xml"));

// An empty answer lacks success and counts as a refusal, while a 500 lands in the catch of
// sendFile. Both have to end in the same alert.
test.each([
  ["a refusal", {}],
  ["a failed request", failure(500)],
])("a file goes out with all its fields, and %s keeps them", async (_what, answer) => {
  vi.spyOn(console, "error").mockReturnValue();
  const alert = vi.spyOn(window, "alert").mockReturnValue();
  const { requests } = startWith({ [SEND]: answer });
  await fillForm();
  await submit.click();
  // Without a file the required input holds the submit back.
  expect(requests).toEqual([]);

  await chooseFile();
  await submit.click();
  await vi.waitFor(() => expect(alert).toHaveBeenCalledWith("Send Failure!"));
  expect(Object.keys(requests[0]?.[1] as object)).toEqual(["toDts", "workflowId", "subject", "file"]);
  await expect.element(page.getByLabelText("Subject")).toHaveValue("Test");
});

test("a file goes out once, however often it is submitted meanwhile", async () => {
  const alert = vi.spyOn(window, "alert").mockReturnValue();
  const { answer, give } = laterAnswer();
  const { requests } = startWith({ [SEND]: answer });
  await fillForm();
  await chooseFile();
  // The second click and the Enter key come while the answer is still held back, and must not send
  // the file again.
  await submit.dblClick();
  await page.getByLabelText("Subject").click();
  await userEvent.keyboard("{Enter}");
  expect(requests).toHaveLength(1);

  give({ success: true });
  await vi.waitFor(() => expect(alert).toHaveBeenLastCalledWith("Send Success!"));
  // Once the answer has come the form is open again, with its fields and file still in place.
  await submit.click();
  expect(requests).toHaveLength(2);
});
