import type { AuditRecord } from "../../../src/js/common/records/AuditRecord";
import type { Entry } from "../journal";
import type { State } from "../State";
import type { Service } from "../services/services";
import { servicesOf } from "./caseAccess";
import { isWithin } from "./listFilters";

/** The codes under which audits tell of what is noted; of anything else they are silent. */
const AUDIT_CODES: Partial<Record<Entry["event"], string>> = {
  create_case: "create_case",
  save_draft_case: "save_draft_case",
  case_sent_by_gp: "case_sent_by_gp",
  create_external_case: "create_external_case",
  external_case_failed_email: "external_case_failed_email",
  specialist_claim_case: "specialist_claim_case",
  release_case: "specialist_release_case",
  assign_case: "specialist_redirect_case",
  redirect_case: "specialist_redirect_case",
  summarise_case: "summarise_case",
  reply_case: "reply_case",
  received_completed_questionnaire: "received_completed_questionnaire",
  arrange_transport: "arrange_transport",
};

type AuditFilter = Record<"from" | "to" | "searchKey", string>;

/** What people did with a service's cases, the latest first. */
export function auditCases({ journal }: State, service: Service, filter: AuditFilter): Entry[] {
  return journal
    .list()
    .filter(({ event }) => event in AUDIT_CODES)
    .filter(({ consultation }) => consultation && servicesOf(consultation).some(({ id }) => id === service.id))
    .filter((entry) => isSelected(entry, filter))
    .sort((a, b) => b.at - a.at);
}

/** By the number of the record or its case, or by who did it. */
function isSelected({ id, at, person, consultation }: Entry, { from, to, searchKey }: AuditFilter): boolean {
  const words = searchKey.trim().toLowerCase();
  const names = person ? [person.fullname, person.username] : [];
  const isNamed = names.some((name) => name.toLowerCase().includes(words));
  return isWithin(at, from, to) && (!words || isNamed || [id, consultation?.id].map(String).includes(words));
}

export function describeEntry({ id, at, event, person, consultation, holder }: Entry): AuditRecord {
  return {
    id,
    level: "info",
    dateCreated: at,
    user: person && { fullname: person.fullname, email: person.username },
    event: AUDIT_CODES[event] ?? event,
    payload: {
      ...(consultation && { caseId: String(consultation.id) }),
      ...(holder && { specialist: holder.fullname }),
    },
  };
}
