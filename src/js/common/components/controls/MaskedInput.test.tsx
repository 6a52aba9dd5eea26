import { type ReactElement, useState } from "react";
import { expect, test } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { MaskedInput } from "./MaskedInput";

const FORMER = "943-476-5918";

function Fields(): ReactElement {
  const [number, setNumber] = useState(FORMER);
  return (
    <>
      <input aria-label="Elsewhere" />
      <MaskedInput
        aria-label="NHS number"
        mask="999-999-9999"
        value={number}
        onChange={({ target }) => setNumber(target.value)}
      />
    </>
  );
}

test.each([
  ["at the caret", [5, 5], "943 476 5919", "943-476-5919"],
  ["over a group that begins like it", [4, 7], "4010232137", "401-023-2137"],
  ["over itself", [0, 12], FORMER, FORMER],
])("a whole number that is pasted %s stands there alone", async (_where, [start, end], copied, expected) => {
  await render(<Fields />);
  const elsewhere = page.getByRole("textbox", { name: "Elsewhere" });
  await elsewhere.fill(copied);
  await userEvent.tripleClick(elsewhere);
  await userEvent.copy();

  const field = page.getByRole("textbox", { name: "NHS number" });
  await field.click();
  (field.element() as HTMLInputElement).setSelectionRange(start, end);
  await userEvent.paste();
  await expect.element(field).toHaveValue(expected);
});
