/*
 * Reads a calendar day from the start of a stored answer, and gives null where there is none.
 */
import dayjs, { type Dayjs } from "dayjs";
import type { FieldAnswer } from "../../../records/forms/ReferralForm";
import { ISO_DATE } from "../../../utils/times/dates";
import { textOf } from "./fieldProps";

/**
 * A time may follow the day, but not a third digit.
 */
const YEAR_MONTH_DAY = /^(\d{4})\D(\d{1,2})\D(\d{1,2})(?!\d)/;

/** The day that an answer holds, whatever stands between its parts. */
export function readDate(answer: FieldAnswer | undefined): Dayjs | null {
  const parts = YEAR_MONTH_DAY.exec(textOf(answer))?.slice(1);
  // "2024/3/5" is padded to "2024-03-05"; strict parsing refuses a day such as 31 February.
  const date = dayjs(parts?.map((part) => part.padStart(2, "0")).join("-"), ISO_DATE, true);
  return parts && date.isValid() ? date : null;
}
