/*
 * Tests the rich text field in a real browser, through a small owner that keeps the value as a
 * settings page might. Clicks, keys and paste events go in; what comes out is checked in the HTML
 * reported to the owner and in what the page shows. The store and its reducers are real, while the
 * file chooser and the upload are replaced. The mock that records reports is shared by the tests
 * and cleared before each.
 */
import { type ReactElement, useState } from "react";
import { beforeAll, beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { laterAnswer } from "../../actions/fixture";
import type { UploadedFile } from "../../actions/ReferralFormActions";
import { createImmutableStore } from "../../immutable-store";
import type { CommonState } from "../../reducers/CommonState";
import * as reducers from "../../reducers/reducers";
import { tabToNextField } from "../../utils/screen/tabToNextField";
import { http } from "../../utils/server/http";
import { RichTextInput } from ".";

// The browser's file dialog can't be worked from a test, so one empty file is chosen at once.
vi.mock("../../utils/files/chooseFiles", () => ({ chooseFiles: async () => [new File([], "a.pdf")] }));

const { dispatch } = createImmutableStore<CommonState>(reducers);

const INHERITED = "<p>Call the ward</p>";

/**
 * A locator looks for its element at each use, so this one also serves after a test has rendered
 * the field anew.
 */
const editor = page.getByRole("textbox", { name: "Signposting" });
const reported = vi.fn<(html: string) => void>();

/** Without a text of its own it shows the inherited one, as settings do. */
function Setting({ stored = null }: { stored?: string | null }): ReactElement {
  // `null` means that there is no text of its own, and the inherited one is passed down.
  const [own, setOwn] = useState(stored);
  function change(html: string): void {
    reported(html);
    // An emptied text arrives as "" and is stored as `null`, so the owner at once offers the
    // inherited text again. That is the situation the field has to withstand while it is in use.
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

beforeAll(tabToNextField);
beforeEach(() => {
  reported.mockClear();
});

test("only typing is a change; an emptied text stays empty until its writer leaves it", async () => {
  await render(<Setting />);
  await userEvent.click(editor);
  await userEvent.click(page.getByText("Discard"));
  // Taking and losing the focus must not count as an edit.
  expect(reported).not.toHaveBeenCalled();

  await userEvent.clear(editor);
  expect(reported).toHaveBeenLastCalledWith("");
  // The owner already passes the inherited text here; it is held back while the focus is within
  // the field.
  await expect.element(editor).toHaveTextContent(/^$/);
  await userEvent.tab();
  await expect.element(editor).toHaveTextContent("Call the ward");
  // The one report is that of the clearing. Putting the inherited text back must not be reported,
  // or it would be stored as the setting's own.
  expect(reported).toHaveBeenCalledTimes(1);
});

test("Tab passes the tools that stand before the text; Shift+Tab leads back to them, also from a list", async () => {
  await render(
    <>
      <button type="button">Before</button>
      <Setting stored="<ul><li><p>Ring</p></li><li><p>Wait</p></li></ul>" />
    </>,
  );
  await userEvent.click(page.getByText("Before"));
  await userEvent.tab();
  await expect.element(editor).toHaveFocus();
  // The cursor goes into the last list item, where the editor has its own use for Shift+Tab.
  await userEvent.keyboard("{Control>}{End}{/Control}{Shift>}{Tab}{/Shift}");
  await expect.element(page.getByRole("button", { name: "Upload File" })).toHaveFocus();
  await userEvent.keyboard("{Shift>}{Tab}{/Shift}{Tab}{Tab}");
  await expect.element(editor).toHaveFocus();
  // A list item moved in or out by one of the keys would have been reported.
  expect(reported).not.toHaveBeenCalled();
});

test("the stored text comes back in place of what was typed", async () => {
  await render(<Setting stored="<p>Ring first</p>" />);
  await userEvent.fill(editor, "Never mind");
  expect(reported).toHaveBeenLastCalledWith("<p>Never mind</p>");
  // The click also takes the focus out of the field, without which the new value would have to
  // wait.
  await userEvent.click(page.getByText("Discard"));
  await expect.element(editor).toHaveTextContent("Ring first");
});

// Each row has a title, the HTML that is pasted and the HTML to be reported. Raised digits and
// signs become characters of their own, so 10<sup>9</sup> is kept as 10⁹ and doesn't turn into
// 109, while the raised letters of "1st" lose nothing by being lowered. Empty cells leave no gap:
// of four cells two remain, as "Monday 09:00".
test.each([
  [
    "a table, as lines",
    "<table><caption>Rota</caption><tr><th>Day</th><th>Who</th></tr><tr><td><p>Monday</p></td><td><p><b>Dr Osei</b></p></td></tr></table>",
    "<p>Rota</p><p>Day Who</p><p>Monday <strong>Dr Osei</strong></p>",
  ],
  ["rows without their table", "<tr><td>&nbsp;</td><td>Monday</td><td></td><td>09:00</td></tr>", "<p>Monday 09:00</p>"],
  [
    "a letter that is laid out by a table, with its paragraphs",
    "<table><tr><td><div><p>Dear all,</p><p>the clinic is closed.</p></div></td></tr></table>",
    "<p>Dear all,</p><p>the clinic is closed.</p>",
  ],
  [
    "powers, as such",
    `<style>.raised { vertical-align: super }</style>&lt;50 x 10<sup>9</sup>/L, 10<span class="raised">5</span>,
      10<span style="vertical-align:super">&minus;3</span>, the 1<sup>st</sup>`,
    "<p>&lt;50 x 10⁹/L, 10⁵, 10⁻³, the 1st</p>",
  ],
  [
    "a raised link, to its address",
    '<p>Proven<sup><a href="https://web.test/12">12</a></sup></p>',
    '<p>Proven<a href="https://web.test/12">¹²</a></p>',
  ],
])("what is pasted keeps its meaning: %s", async (_what, copied, kept) => {
  await render(<Setting />);
  // Without this the inherited text would be part of what is reported.
  await userEvent.clear(editor);
  const clipboardData = new DataTransfer();
  clipboardData.setData("text/html", copied);
  // The event is handled while it is dispatched, so the report can be checked without waiting.
  editor.element().dispatchEvent(new ClipboardEvent("paste", { clipboardData, bubbles: true, cancelable: true }));
  expect(reported).toHaveBeenLastCalledWith(kept);
});

test("a text that was stored with raised digits, and lines in blocks, says the same once it is edited", async () => {
  await render(<Setting stored="<div>Platelets &lt;50 x 10<sup>9</sup>/L</div><div>Ring first</div>" />);
  // Loading converts the text silently; a full stop typed at its end brings the whole of it into a
  // report.
  await userEvent.type(editor, "{Control>}{End}{/Control}.");
  expect(reported).toHaveBeenLastCalledWith("<p>Platelets &lt;50 x 10⁹/L</p><p>Ring first.</p>");
});

test("a link keeps how it is followed, until that is chosen anew", async () => {
  const { unmount } = await render(<Setting stored="<p>Leaflet</p>" />);
  await userEvent.tripleClick(page.getByText("Leaflet"));
  await userEvent.click(page.getByTitle("Link", { exact: true }));
  // Tab and space tick both boxes in turn, and Enter finishes the form from the last one.
  await userEvent.keyboard("example.test{Tab} {Tab} {Enter}");
  const [stored = ""] = reported.mock.lastCall ?? [];
  // The second half starts from the saved HTML alone, as a later visit would, and not from what
  // the editor still knows.
  await unmount();

  await render(<Setting stored={stored} />);
  const link = page.getByRole("link", { name: "Leaflet" });
  await expect.element(link).toHaveAttribute("href", "https://example.test");
  await userEvent.click(link);
  await userEvent.click(page.getByTitle("Link", { exact: true }));
  await expect.element(page.getByLabelText("No follow")).toBeChecked();
  // This unticks the box. From "noopener nofollow" both words are taken out and just "nofollow" is
  // put back, and the target becomes `null`, so neither `target` nor "noopener" may be left.
  await userEvent.click(page.getByLabelText("Open link in new tab"));
  await userEvent.click(page.getByText("OK"));
  expect(stored).toMatch(/target="_blank" rel="noopener nofollow"/);
  expect(reported).toHaveBeenLastCalledWith('<p><a rel="nofollow" href="https://example.test">Leaflet</a></p>');
});

test.each([
  ["web.test/@clinic", "https://web.test/@clinic"],
  ["clinic@nhs.test", "mailto:clinic@nhs.test"],
])("%s is linked as %s", async (typed, address) => {
  await render(<Setting stored="<p>Clinic</p>" />);
  await userEvent.tripleClick(page.getByText("Clinic"));
  await userEvent.click(page.getByTitle("Link", { exact: true }));
  await userEvent.keyboard(`${typed}{Enter}`);
  await expect.element(page.getByRole("link", { name: "Clinic" })).toHaveAttribute("href", address);
});

test("an address is for the place where it was asked for: back in the text, it is not asked for any more", async () => {
  await render(<Setting stored='<p><a href="https://one.test">One</a> and <a href="https://two.test">two</a></p>' />);
  const address = page.getByLabelText("Web or e-mail address");
  await userEvent.click(page.getByText("One"));
  await userEvent.click(page.getByTitle("Link", { exact: true }));
  await expect.element(address).toHaveValue("https://one.test");
  // The focus returns to the text at another link, to which the address of the first must not be
  // applied.
  await userEvent.click(page.getByText("two"));
  await expect.element(address).not.toBeInTheDocument();
});

test("a document is linked above the text, and not in a text that has left the screen", async () => {
  // The slash in the code has to be escaped in the address, and the tags in the name have to
  // appear as plain characters.
  const stored = { baseUrl: "https://server.test", securityCode: "a/b", name: "<b>Plan</b>.pdf" };
  const answer = laterAnswer<UploadedFile>();
  // The first upload is answered at once, the second when the test says so.
  vi.spyOn(http, "upload").mockResolvedValueOnce(stored).mockReturnValueOnce(answer.answer);
  const { unmount } = await render(<Setting />);
  await userEvent.click(page.getByTitle("Upload File"));
  const link = page.getByRole("link", { name: "<b>Plan</b>.pdf" });
  await expect.element(link).toHaveAttribute("href", "https://server.test/api/admin/downloadFile/a%2Fb");
  await expect.element(editor).toHaveTextContent("<b>Plan</b>.pdfCall the ward");

  await userEvent.click(page.getByTitle("Upload File"));
  // The second upload is still on its way when the field goes.
  await unmount();
  answer.give(stored);
  // Leaves time for a late insertion to show itself; the count stays at the one report of the
  // first document.
  await new Promise((resolve) => setTimeout(resolve, 50));
  expect(reported).toHaveBeenCalledTimes(1);
});
