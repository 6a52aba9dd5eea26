/*
 * Pastes whole phone numbers into a masked field and checks that the new number replaces the
 * former one, wherever the caret or selection was. A plain field beside it supplies the text, so
 * the paste goes through the browser's clipboard.
 */
import { type ReactElement, useState } from "react";
import { expect, test } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { MaskedInput } from "./MaskedInput";

/**
 * The mask is the former number with a 9 for each digit: "943-476-5918" gives "999-999-9999".
 */
function Fields({ former }: { former: string }): ReactElement {
  const [number, setNumber] = useState(former);
  return (
    <>
      <input aria-label="Elsewhere" />
      <MaskedInput
        aria-label="Number"
        mask={former.replace(/\d/g, "9")}
        value={number}
        onChange={({ target }) => setNumber(target.value)}
      />
    </>
  );
}

// The pair is the selection's start and end. In the last row "+44" gives way to a leading 0, so
// eleven digits fill the mask "99 999 999 999".
test.each([
  ["at the caret", "943-476-5918", [5, 5], "943 476 5919", "943-476-5919"],
  ["over a group that begins like it", "943-476-5918", [4, 7], "4010232137", "401-023-2137"],
  ["over itself", "943-476-5918", [0, 12], "943-476-5918", "943-476-5918"],
  ["with its country's code", "07 700 900 123", [0, 14], "+44 7700 900556", "07 700 900 556"],
])("a whole number that is pasted %s stands there alone", async (_how, former, [start, end], copied, expected) => {
  await render(<Fields former={former} />);
  const elsewhere = page.getByRole("textbox", { name: "Elsewhere" });
  await elsewhere.fill(copied);
  await userEvent.tripleClick(elsewhere);
  await userEvent.copy();

  const field = page.getByRole("textbox", { name: "Number" });
  await field.click();
  // Comes after the click, which sets a caret of its own.
  (field.element() as HTMLInputElement).setSelectionRange(start, end);
  await userEvent.paste();
  await expect.element(field).toHaveValue(expected);
});
