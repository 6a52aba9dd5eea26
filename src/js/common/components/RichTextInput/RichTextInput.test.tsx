import { type ReactElement, useState } from "react";
import { beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { laterAnswer } from "../../actions/fixture";
import type { UploadedFile } from "../../actions/ReferralFormActions";
import { createImmutableStore } from "../../immutable-store";
import type { CommonState } from "../../reducers/CommonState";
import * as reducers from "../../reducers/reducers";
import { http } from "../../utils/server/http";
import { RichTextInput } from ".";

vi.mock("../../utils/files/chooseFiles", () => ({ chooseFiles: async () => [new File([], "a.pdf")] }));

const { dispatch } = createImmutableStore<CommonState>(reducers);

const INHERITED = "<p>Call the ward</p>";

const editor = page.getByRole("textbox", { name: "Signposting" });
const reported = vi.fn<(html: string) => void>();

/** Without a text of its own it shows the inherited one, as settings do. */
function Setting({ stored = null }: { stored?: string | null }): ReactElement {
  const [own, setOwn] = useState(stored);
  function change(html: string): void {
    reported(html);
    setOwn(html || null);
  }
  return (
    <>
      <RichTextInput
        label="Signposting"
        value={own ?? INHERITED}
        onChange={({ target }) => change(target.value)}
        showUploadBtn
        dispatch={dispatch}
      />
      <button type="button" onClick={() => setOwn(stored)}>
        Discard
      </button>
    </>
  );
}

beforeEach(() => {
  reported.mockClear();
});

test("only typing is a change; an emptied text stays empty until its writer leaves it", async () => {
  await render(<Setting />);
  await userEvent.click(editor);
  await userEvent.click(page.getByText("Discard"));
  expect(reported).not.toHaveBeenCalled();

  await userEvent.clear(editor);
  expect(reported).toHaveBeenLastCalledWith("");
  await expect.element(editor).toHaveTextContent(/^$/);
  await userEvent.tab();
  await expect.element(editor).toHaveTextContent("Call the ward");
  expect(reported).toHaveBeenCalledTimes(1);
});

test("the stored text comes back in place of what was typed", async () => {
  await render(<Setting stored="<p>Ring first</p>" />);
  await userEvent.fill(editor, "Never mind");
  expect(reported).toHaveBeenLastCalledWith("<p>Never mind</p>");
  await userEvent.click(page.getByText("Discard"));
  await expect.element(editor).toHaveTextContent("Ring first");
});

test("a document is linked above the text, and not in a text that has left the screen", async () => {
  const stored = { baseUrl: "https://server.test", securityCode: "a/b", name: "<b>Plan</b>.pdf" };
  const answer = laterAnswer<UploadedFile>();
  vi.spyOn(http, "upload").mockResolvedValueOnce(stored).mockReturnValueOnce(answer.answer);
  const { unmount } = await render(<Setting />);
  await userEvent.click(page.getByTitle("Upload File"));
  const link = page.getByRole("link", { name: "<b>Plan</b>.pdf" });
  await expect.element(link).toHaveAttribute("href", "https://server.test/api/admin/downloadFile/a%2Fb");
  await expect.element(editor).toHaveTextContent("<b>Plan</b>.pdfCall the ward");

  await userEvent.click(page.getByTitle("Upload File"));
  await unmount();
  answer.give(stored);
  await new Promise((resolve) => setTimeout(resolve, 50));
  expect(reported).toHaveBeenCalledTimes(1);
});
