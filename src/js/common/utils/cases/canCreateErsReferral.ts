import type { CaseErsLink, CaseRecord, ReportOutcome } from "../../records/cases/CaseRecord";

type Answer = { outcome?: Pick<ReportOutcome, "isErs"> | null; reassignment?: object | null };

/**
 * A report with this answer makes a referral in the e-Referral Service, and waits in its outbox until that is done. What
 * is added to a case that was referred begins with the same outcome, and makes no second one.
 */
export function canCreateErsReferral(
  { ersServiceLink, ersStatus }: Pick<CaseRecord, "ersServiceLink" | "ersStatus">,
  { outcome, reassignment }: Answer,
): boolean {
  return !ersStatus && !reassignment && isComplete(ersServiceLink) && outcome?.isErs === true;
}

function isComplete(link: CaseErsLink | null | undefined): boolean {
  return Boolean(link?.enabled && link.serviceId && link.serviceLabel && link.specialityCode && link.clinicTypeCode);
}
