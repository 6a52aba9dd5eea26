/*
 * Pastes a date in a foreign spelling into masked and calendar fields, and expects it in the
 * spelling of the field. Two small components hold the value in state, so that what is shown has
 * gone through the field's change handler and back. The paste is imitated by changing the text and
 * sending the input event that a browser would send.
 */
import dayjs, { type Dayjs } from "dayjs";
import { type ReactElement, useState } from "react";
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { DATE_TIME_FORMAT, ISO_DATE, SHOWN_DATE } from "../../utils/times/dates";
import { DateField } from "./DateField";
import { MaskedInput } from "./MaskedInput";

function Masked(): ReactElement {
  const [text, setText] = useState("19/09/2026");
  return (
    <MaskedInput aria-label="Day" mask="99/99/9999" value={text} onChange={({ target }) => setText(target.value)} />
  );
}

function WithCalendar({ format }: { format: string }): ReactElement {
  const [day, setDay] = useState<Dayjs | null>(dayjs("2026-09-19"));
  return <DateField aria-label="Day" format={format} value={day} onChange={setDay} />;
}

/** As the browser does it, but for the clipboard, which other tests share. */
function paste(field: HTMLInputElement, data: string, [start, end] = [2, 2]): void {
  field.focus();
  // Changing the text this way fires no event, hence the one sent next. At the default place, 2 to
  // 2, the date lands inside the old text: "19/09/2026" becomes "191-Apr-1979 /09/2026".
  field.setRangeText(data, start, end, "end");
  field.dispatchEvent(new InputEvent("input", { inputType: "insertFromPaste", data, bubbles: true }));
}

test.each([
  ["a masked field", <Masked key="" />, "01/04/1979"],
  ["a field with a calendar", <WithCalendar key="" format={SHOWN_DATE} />, "01/04/1979"],
  ["a field with another spelling", <WithCalendar key="" format={ISO_DATE} />, "1979-04-01"],
  ["a field with a time, which has still to be typed", <WithCalendar key="" format={DATE_TIME_FORMAT} />, "01/04/1979"],
])("a date of another program takes the place of the one in %s", async (_what, screen, shown) => {
  await render(screen);
  const field = page.getByRole("textbox", { name: "Day" });
  paste(field.element() as HTMLInputElement, "1-Apr-1979 ");
  await expect.element(field).toHaveValue(shown);
});

test("a day that is pasted over another one leaves the time behind it", async () => {
  await render(<WithCalendar format={DATE_TIME_FORMAT} />);
  const field = page.getByRole("textbox", { name: "Day" });
  // Characters 0 to 10 are the day alone, so the midnight behind it stays.
  paste(field.element() as HTMLInputElement, "01/04/1979", [0, 10]);
  await expect.element(field).toHaveValue("01/04/1979 12:00 am");
});
