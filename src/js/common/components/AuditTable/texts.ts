/*
 * Turns an audit record into the texts shown for its level, its moment and its user.
 */
import dayjs from "dayjs";
import type { AuditRecord } from "../../records/AuditRecord";
import type { Persistent } from "../../utils/persistent";

type Audit = Persistent<AuditRecord>;

export const levelOf = (audit: Audit): string => audit.get("level").toUpperCase();

export const momentOf = (audit: Audit): string => dayjs(audit.get("dateCreated")).format("DD/MM/YYYY HH:mm:ss a");

export function whoDid(audit: Audit): string {
  const user = audit.get("user");
  const email = user?.get("email");
  // Missing parts leave no stray space or brackets: a name alone stands bare, and no user gives an
  // empty text.
  return [user?.get("fullname"), email && `(${email})`].filter(Boolean).join(" ");
}
