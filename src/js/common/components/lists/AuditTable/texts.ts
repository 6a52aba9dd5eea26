/*
 * Turns the level, time and user of a log entry into text for table cells.
 */
import dayjs from "dayjs";
import type { AuditRecord } from "../../../records/cases/AuditRecord";
import type { Holding } from "../../../utils/store/holding";
import type { Persistent } from "../../../utils/store/persistent";

type Audit = Persistent<AuditRecord>;

export const levelOf = (audit: Audit): string => audit.get("level").toUpperCase();

export const momentOf = (entry: Holding<{ dateCreated: number | string }>): string =>
  dayjs(entry.get("dateCreated")).format("DD/MM/YYYY HH:mm:ss a");

/**
 * A part that is missing is dropped with its brackets and space: a name alone gives just the name,
 * and no user at all gives an empty string.
 */
export function whoDid(entry: Holding<{ user?: Holding<{ fullname?: string; email?: string }> | null }>): string {
  const user = entry.get("user");
  const email = user?.get("email");
  return [user?.get("fullname"), email && `(${email})`].filter(Boolean).join(" ");
}
