import dayjs, { type Dayjs } from "dayjs";
import type { CaseListEntry } from "../../../common/records/cases/CaseRecord";
import { SHOWN_DATE } from "../../../common/utils/times/dates";

/** A specialist is given two days for a case, and one for each reminder. */
export function isReminderRefused(
  { remindDate, dateCreated }: Pick<CaseListEntry, "remindDate" | "dateCreated">,
  now: Dayjs = dayjs(),
): boolean {
  if (remindDate) return dayjs(remindDate).add(24, "hour").isAfter(now);
  const isText = typeof dateCreated === "string";
  const created = isText ? dayjs(dateCreated.slice(0, SHOWN_DATE.length), SHOWN_DATE, true) : dayjs(dateCreated);
  return created.startOf("day").add(2, "day").isAfter(now);
}
