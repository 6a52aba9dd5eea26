import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { failure, startWith } from "../common/actions/fixture";
import { Theme } from "../common/components/frame/Theme";
import { SendMeshPage } from "./SendMeshPage";

const SEND = "upload /meshQueue/sendMeshFile";

test.each([
  ["a refusal", {}],
  ["a failed request", failure(500)],
])("a file goes out with all its fields, and %s keeps them", async (_what, answer) => {
  vi.spyOn(console, "error").mockReturnValue();
  const alert = vi.spyOn(window, "alert").mockReturnValue();
  const { requests } = startWith({ [SEND]: answer });
  await render(
    <Theme>
      <SendMeshPage />
    </Theme>,
  );
  const submit = page.getByRole("button", { name: "Submit" });
  await page.getByLabelText("MESH Mailbox").fill("X26OT001");
  await page.getByLabelText("Workflow ID").fill("TOC_FHIR_LETTER");
  await page.getByLabelText("Subject").fill("Test");
  await submit.click();
  expect(requests).toEqual([]);

  const file = new File(["<Bundle/>"], "letter.xml");
  await page.getByLabelText("Attachment").upload(file);
  await submit.click();
  await vi.waitFor(() => expect(alert).toHaveBeenCalledWith("Send Failure!"));
  expect(Object.keys(requests[0]?.[1] as object)).toEqual(["toDts", "workflowId", "subject", "file"]);
  await expect.element(page.getByLabelText("Subject")).toHaveValue("Test");
});
