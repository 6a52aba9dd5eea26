/*
 * Looks up practices by name on the server, limited to those with a mailbox, and reshapes them
 * into options whose value is the practice's id.
 */
import type { FoundPractice } from "../../../../common/records/cases/ReportDestination";
import type { Id } from "../../../../common/records/people/UserRecord";
import { http } from "../../../../common/utils/server/http";

export type PracticeOption = { value: Id; label: string; address?: string; mailbox?: string };

/** Practices that can receive reports, by a part of their name. */
export async function onSearchPracticeWithMailbox(text?: string): Promise<PracticeOption[]> {
  // An empty search text yields no options and costs no request.
  if (!text) return [];
  const fields = { name: text, mailbox: true };
  const practices = await http.get<FoundPractice[]>("/api/reference/organisation/GPPractice", fields);
  return practices.map(({ id, name, address, mailbox }) => ({ value: id, label: name, address, mailbox }));
}
