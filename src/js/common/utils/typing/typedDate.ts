import dayjs, { type Dayjs } from "dayjs";
import { plainDigits } from "../texts/plainDigits";
import { ISO_DATE } from "../times/dates";

/** No day can be read in two of them. */
const SPELLINGS = ["YYYYMMDD", "DDMMYYYY", ISO_DATE, "DD-MM-YYYY"];

/**
 * The date in a typed text, with the time that the field's format may ask for. `isFinished`: nobody types on, so that
 * 5/1/2027 won't become the 15th any more, and a day alone gets the time that it has when it is picked. A year of two
 * digits is never guessed.
 */
export function typedDate(text: string, format: string, isFinished = false): Dayjs | null {
  const typed = plainDigits(text).trim().toLowerCase().replace(/[/.]/g, "-");
  const whole = isFinished ? typed.replace(/\b\d\b/g, "0$&") : typed;
  const [, ...time] = format.split(" ");
  const spellings = SPELLINGS.map((day) => [day, ...time].join(" "));
  const date = dayjs(whole, isFinished ? [...spellings, ...SPELLINGS] : spellings, true);
  return date.isValid() ? date : null;
}
