/*
 * Finds the first or last day of the month around a day, given as shown text or as a Dayjs, and
 * writes it in the SHOWN_DATE format.
 */
import type { Dayjs } from "dayjs";
import { SHOWN_DATE } from "../../../common/utils/times/dates";
import { calendarDay } from "../../../common/utils/times/workingTime";

/** The first day of the same month, as "DD/MM/YYYY". */
export const getStartOfMonth = (day: string | Dayjs): string => monthOf(day).startOf("month").format(SHOWN_DATE);

export const getEndOfMonth = (day: string | Dayjs): string => monthOf(day).endOf("month").format(SHOWN_DATE);

/**
 * Only text needs parsing, by calendarDay; a Dayjs goes through as it is.
 */
const monthOf = (day: string | Dayjs): Dayjs => (typeof day === "string" ? calendarDay(day) : day);
