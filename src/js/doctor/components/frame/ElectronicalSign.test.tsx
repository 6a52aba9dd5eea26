/*
 * Types a name into the dialog in a real browser and checks that Enter and the Done button agree
 * on whether it counts as a signature.
 */
import { expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { ElectronicalSign } from "./ElectronicalSign";

// Case, accents and the shape of the apostrophe don't matter; an extra blank or a full stop does.
test.each([
  { typed: "amelia o'hart", signs: true },
  { typed: "AMELIA O’HART", signs: true },
  { typed: " Amelia O'Hart", signs: false },
  { typed: "Amelia  O'Hart", signs: false },
  { typed: "Amelia O'Hart.", signs: false },
  { typed: "", signs: false },
])("Amélia O'Hart signs with $typed: $signs", async ({ typed, signs }) => {
  const [onSubmit, onHidden] = [vi.fn(), vi.fn()];
  await render(<ElectronicalSign electronicalSign="Amélia O'Hart" onSubmit={onSubmit} onHidden={onHidden} />);
  await expect.element(page.getByRole("textbox")).toHaveFocus();
  // Nothing is clicked first: the keys reach the field because the dialog has put the focus there.
  await userEvent.keyboard(`${typed}{Enter}`);
  expect(onSubmit).toHaveBeenCalledTimes(signs ? 1 : 0);
  expect(page.getByRole("button", { name: "Done" }).element()).toHaveProperty("disabled", !signs);

  await userEvent.keyboard("{Escape}");
  expect(onHidden).toHaveBeenCalledOnce();
});
