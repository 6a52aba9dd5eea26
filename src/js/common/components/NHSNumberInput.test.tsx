/*
 * Runs the field in a real browser, inside a form, and checks what it shows and what it tells its
 * owner. The callbacks are shared mocks, so their calls have to be cleared before each test. The
 * mark is read from the status element, which is empty until ten digits are there.
 */
import { createRef } from "react";
import { beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { NHSNumberInput } from "./NHSNumberInput";

const onNumberChanged = vi.fn();
const onHandleError = vi.fn();
/**
 * Without preventDefault a submission would load the test page anew.
 */
const onSubmit = vi.fn((event) => event.preventDefault());
const control = createRef<{ _onResetClicked: () => void }>();

const field = () => page.getByRole("textbox");
const mark = () => page.getByRole("status").element().textContent;

const open = (props: { number?: string; onAdditionalValidate?: (digits: string) => boolean } = {}) =>
  render(
    <form onSubmit={onSubmit}>
      <NHSNumberInput ref={control} onNumberChanged={onNumberChanged} onHandleError={onHandleError} {...props} />
      <button type="submit">Search</button>
    </form>,
  );

beforeEach(() => {
  // Forgets the calls but keeps the implementations, so onSubmit still prevents the default.
  vi.clearAllMocks();
});

test("the tenth digit reports a valid number and ends the typing", async () => {
  await open();
  await field().click();
  await userEvent.keyboard("943476591");
  // Nine digits are incomplete rather than wrong: there is no mark, and the owner is told `false`.
  expect(mark()).toBe("");
  expect(onHandleError).toHaveBeenLastCalledWith(false);
  expect(onNumberChanged).not.toHaveBeenCalled();

  await userEvent.keyboard("9");
  expect(onNumberChanged.mock.calls).toEqual([["9434765919"]]);
  expect(mark()).toBe("Valid");
  await expect.element(field()).toHaveValue("943-476-5919");
  await expect.element(field()).not.toHaveFocus();
});

test("Enter reports a valid number once more, and only once where there is a form", async () => {
  await open({ number: "9434765919" });
  expect(mark()).toBe("Valid");
  // A number given from the start is marked but not reported, so the one call below comes from
  // Enter alone.
  expect(onNumberChanged).not.toHaveBeenCalled();
  await field().click();
  await userEvent.keyboard("{Enter}");
  expect(onNumberChanged.mock.calls).toEqual([["9434765919"]]);
  expect(onSubmit).not.toHaveBeenCalled();
});

test("the next number takes the place of the one that was reported", async () => {
  await open({ number: "9434765919" });
  await field().click();
  // The field selects its content on focus while the number is valid, so the first digit typed
  // replaces all ten old ones.
  await userEvent.keyboard("9434765870");
  expect(onNumberChanged.mock.calls).toEqual([["9434765870"]]);
});

// For 943476591 the weighted sum is 299, which leaves 2 when divided by 11; the check digit is 11
// - 2 = 9, so a final 8 is wrong. The second number passes that test and fails by
// onAdditionalValidate alone.
test.each([
  ["whose check digit is wrong", "943-476-5918", undefined],
  ["that its owner refuses", "943-476-5919", () => false],
])("a number %s is marked and not reported", async (_case, number, onAdditionalValidate) => {
  await open({ onAdditionalValidate });
  await field().fill(number);
  expect(mark()).toBe("Not valid");
  expect(onHandleError).toHaveBeenLastCalledWith(true);
  expect(onNumberChanged).not.toHaveBeenCalled();
});

test("each wrong number is told to a screen reader, also one that is pasted over another", async () => {
  await open();
  const told: string[] = [];
  // Records what is added to the status element, since that is what a screen reader announces. A
  // mark that stayed in place from one wrong number to the next would add nothing.
  const listener = new MutationObserver((changes) => {
    for (const { addedNodes } of changes) for (const { textContent } of addedNodes) told.push(textContent ?? "");
  });
  listener.observe(page.getByRole("status").element(), { childList: true, subtree: true, characterData: true });
  for (const number of ["943-476-5918", "943-476-5917"]) await field().fill(number);
  // The icon is added too, with an empty text, and is filtered out. Polling is needed because an
  // observer reports after the change.
  await expect.poll(() => told.filter(Boolean)).toEqual(["Not valid", "Not valid"]);
});

test("its owner can empty the field for the next number", async () => {
  await open({ number: "9434765919" });
  control.current?._onResetClicked();
  await expect.element(field()).toHaveValue("");
  await expect.element(field()).toHaveFocus();
  expect(mark()).toBe("");
});
