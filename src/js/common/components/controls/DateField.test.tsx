/*
 * Puts the date field into a small form and works it by typing, clicking and leaving, then
 * compares what the field shows with what the form's submit handler receives. The form owns the
 * value, so a date counts only after the field has reported it. Without `toBeSent` only a whole
 * date is accepted; with it, a short one is completed by Enter or on leaving. The `onSend` mock
 * and the faked date are set anew before each test.
 */
import dayjs, { type Dayjs } from "dayjs";
import { type FormEvent, type ReactElement, useState } from "react";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { hasToAsk } from "../../utils/typing/unsavedWork";
import { DateField } from "./DateField";

const FORMAT = "DD-MM-YYYY";
const onSend = vi.fn();

beforeEach(() => {
  onSend.mockClear();
  // Only `Date` is replaced: timers still run, as polling needs. The fixed day is also the example
  // that the refusal text names further down.
  vi.useFakeTimers({ toFake: ["Date"], now: new Date("2024-01-20") });
});
afterEach(() => {
  vi.useRealTimers();
});

function Form({ toBeSent }: { toBeSent?: boolean }): ReactElement {
  const [day, setDay] = useState<Dayjs | null>(dayjs("2024-01-30"));
  const send = (event: FormEvent): void => {
    event.preventDefault();
    // An emptied field sends an empty string, which differs from not being sent at all.
    onSend(day?.format(FORMAT) ?? "");
  };
  return (
    <form onSubmit={send}>
      <span id="label">Seen on</span>
      <DateField aria-labelledby="label" format={FORMAT} toBeSent={toBeSent} value={day} onChange={setDay} />
      <button type="submit">Send</button>
    </form>
  );
}

const field = () => page.getByRole("textbox", { name: "Seen on" });
/**
 * The calendar's cells carry their day as a title with the year first, whatever format the field
 * has.
 */
const day = (title: string) => page.getByTitle(title);

test.each<[what: string, act: () => Promise<void>, shown: string]>([
  ["a date that was typed", () => field().fill("05-03-2024"), "05-03-2024"],
  ["a field that was emptied", () => field().fill(""), ""],
  [
    "a date typed while the pointer rests on another",
    async () => {
      await field().click();
      // The day under the pointer must not replace the typed text, neither in the field nor in
      // what is sent.
      await day("2024-01-17").hover();
      await field().fill("05-01-2024");
    },
    "05-01-2024",
  ],
  [
    "a day that was picked",
    async () => {
      await field().click();
      await day("2024-02-01").click();
    },
    "01-02-2024",
  ],
  [
    "the former day, picked again after the field was emptied",
    async () => {
      await field().click();
      // Emptying has already reported null, so the 30th counts as a change again and is reported,
      // though the form began with it.
      await field().fill("");
      await day("2024-01-30").click();
    },
    "30-01-2024",
  ],
])("%s is sent as the field shows it, also before it is left", async (_what, act, shown) => {
  const { container } = await render(<Form />);
  await act();
  await expect.element(field()).toHaveValue(shown);
  // Sends without moving the focus, so nothing that happens on leaving the field can help. Unlike
  // `submit()`, it also runs the validity check.
  container.querySelector("form")?.requestSubmit();
  expect(onSend.mock.calls).toEqual([[shown]]);
});

test("Enter closes the calendar, and only then sends the form", async () => {
  await render(<Form />);
  const calendar = page.getByRole("table");
  await field().click();
  await expect.element(calendar).toBeVisible();
  await field().fill("05-03-2024");
  // While the calendar is open and the text is a date, the field cancels the key's default action,
  // so the form is not sent. The second Enter finds the calendar closed and goes through to the
  // form.
  await userEvent.keyboard("{Enter}");
  await expect.element(field()).toHaveValue("05-03-2024");
  expect(onSend).not.toHaveBeenCalled();
  await userEvent.keyboard("{Enter}");
  expect(onSend.mock.calls).toEqual([["05-03-2024"]]);
  await expect.element(calendar).not.toBeInTheDocument();
});

// The first has the right shape but names a day that February lacks; the second is a short form,
// which counts only with `toBeSent`.
test.each(["31-02-2024", "5/3/2024"])(
  "a text that is no whole date is not sent; left, the field is empty: %s",
  async (typed) => {
    const { container } = await render(<Form />);
    await field().fill(typed);
    container.querySelector("form")?.requestSubmit();
    expect(onSend).not.toHaveBeenCalled();
    await expect.element(field()).toHaveValue(typed);

    // The click first takes the focus away, which drops the unfinished text and with it the
    // validity error. The same click can therefore send the form, with no date.
    await page.getByRole("button", { name: "Send" }).click();
    await expect.element(field()).toHaveValue("");
    expect(onSend.mock.calls).toEqual([[""]]);
  },
);

test.each<[what: string, keys: string, sent: string]>([
  ["in short, with Enter right after it", "5/3/2024{Enter}", "05-03-2024"],
  ["in short, and left", "5.3.2024{Tab}{Enter}", "05-03-2024"],
  ["as eight digits", "05032024{Enter}", "05-03-2024"],
  ["in the digits of another script", "۵/۳/۲۰۲۴{Enter}", "05-03-2024"],
  ["over the 30th, slowly", "{Home}{Delete}{Delete}1|5{Enter}", "15-01-2024"],
])("a form is sent with a date that was typed %s", async (_what, keys, sent) => {
  await render(<Form toBeSent />);
  const [first = "", rest] = keys.split("|");
  // By the keyboard alone, with the whole text selected or the caret before it.
  await userEvent.keyboard(`{Tab}${first}`);
  if (rest) {
    await expect.element(field()).toHaveValue("1-01-2024");
    await userEvent.keyboard(rest);
  }
  await expect.poll(() => onSend.mock.calls).toEqual([[sent]]);
  await expect.element(field()).toHaveValue(sent);
});

test.each([true, false])("whoever looks something up in another window types on, toBeSent %s", async (toBeSent) => {
  await render(<Form toBeSent={toBeSent} />);
  // If this counted as leaving, the text would be dropped without `toBeSent`, or rewritten as
  // 01-02-2024 with it. Neither would end as "1/2/2025".
  await field().fill("1/2/2024");
  // The field stays the page's active one.
  field()
    .element()
    .dispatchEvent(new FocusEvent("focusout", { bubbles: true }));
  await userEvent.keyboard("{Backspace}5");
  await expect.element(field()).toHaveValue("1/2/2025");
});

test("a date in short closes the calendar by Enter, as any other", async () => {
  await render(<Form toBeSent />);
  await field().click();
  await expect.element(page.getByRole("table")).toBeVisible();
  await field().fill("5/3/2024");
  // This Enter completes the date and closes the calendar, but is kept from the form. The field
  // closes the calendar itself here, as the picker has not yet heard of the new date.
  await userEvent.keyboard("{Enter}");
  await expect.element(page.getByRole("table")).not.toBeInTheDocument();
  await expect.element(field()).toHaveValue("05-03-2024");
  expect(onSend).not.toHaveBeenCalled();
});

test("what is no date stays in a form that is sent, which names it, and nobody leaves it unasked", async () => {
  await render(<Form toBeSent />);
  await field().click();
  // A year of two digits is not completed, even with `toBeSent`.
  await field().fill("5/3/24");
  const onRefusal = vi.fn();
  field().element().addEventListener("invalid", onRefusal);
  await userEvent.keyboard("{Enter}");
  // Enter is let through to the form although the calendar is open, because only the form's own
  // check raises `invalid` and shows the reason.
  expect(onRefusal, "also while the calendar is open").toHaveBeenCalledOnce();
  await page.getByRole("button", { name: "Send" }).click();
  await expect.element(field()).toHaveValue("5/3/24");
  expect((field().element() as HTMLInputElement).validationMessage).toBe("Please enter a date such as 20-01-2024");
  expect(onSend).not.toHaveBeenCalled();
  expect(hasToAsk()).toBe(true);

  await field().fill("5/3/2024");
  // Leaving the field for the button completes the short date before the click sends the form.
  // That also ends the warning about unsaved work.
  await page.getByRole("button", { name: "Send" }).click();
  expect(onSend.mock.calls).toEqual([["05-03-2024"]]);
  expect(hasToAsk()).toBe(false);
});
