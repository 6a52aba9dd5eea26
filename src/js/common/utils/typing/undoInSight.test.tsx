/*
 * Writes into a plain and a formatted field, opens a dialog over it and presses Undo there, which
 * must change nothing. Once the dialog is gone, the same keys must empty the field.
 */
import { type ReactElement, useState } from "react";
import { expect, test } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { RichTextEditor } from "../../components/RichTextInput/RichTextEditor";
import { undoInSight } from "./undoInSight";

function Formatted(): ReactElement {
  const [value, setValue] = useState("");
  return <RichTextEditor label="History" value={value} onChange={({ target }) => setValue(target.value)} />;
}

test.each([
  ["plain", <textarea key="text" aria-label="History" />],
  ["formatted", <Formatted key="text" />],
])("a %s text can be undone where it is seen, not under a dialog", async (_, text) => {
  // Both cases may call this: the browser ignores a listener that the window already has.
  undoInSight();
  const { rerender } = await render(text);
  const history = page.getByRole("textbox", { name: "History" });
  // Only the textarea has a value; an empty one is kept, as "" is not nullish.
  const written = () => (history.element() as HTMLTextAreaElement).value ?? history.element().textContent;
  await userEvent.click(history);
  await userEvent.keyboard("Allergic to penicillin");
  // The key lets React keep the same field, and with it the history to undo.
  await rerender(
    <>
      {text}
      <div role="dialog" aria-modal="true" aria-label="Edit image">
        <button type="button">Draw</button>
      </div>
    </>,
  );
  await userEvent.click(page.getByRole("button", { name: "Draw" }));
  await userEvent.keyboard("{Control>}z{/Control}");
  expect(written()).toBe("Allergic to penicillin");

  await rerender(text);
  await userEvent.click(history);
  await userEvent.keyboard("{Control>}z{/Control}");
  expect(written()).toBe("");
});
