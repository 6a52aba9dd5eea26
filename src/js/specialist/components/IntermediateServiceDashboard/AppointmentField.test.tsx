/*
 * Checks that emptying a date during its save sends a second, empty save once the field is left.
 */
import { expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { AppointmentField } from "./AppointmentField";

test("a date that is emptied while it is still being saved is taken back", async () => {
  // Never resolves, so the first save is still under way when the field is emptied.
  const save = vi.fn(() => new Promise<void>(() => {}));
  await render(<AppointmentField label="Date of appointment" onChange={save} />);
  const field = page.getByRole("textbox");
  await field.fill("05/03/2030");
  await field.fill("");
  await userEvent.tab();
  expect(save.mock.calls).toEqual([["2030-03-05"], [""]]);
});
