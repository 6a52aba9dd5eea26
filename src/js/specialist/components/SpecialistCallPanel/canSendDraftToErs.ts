import type { CaseErsLink, ReportOutcome } from "../../../common/records/CaseRecord";
import type { Reassignment } from "../../../common/records/Reassignment";
import type { OpenCase } from "../../reducers/livecall/LiveCallState";

type Answer = { outcome?: ReportOutcome | null; reassignment?: Reassignment | null };

/** The report makes a referral in the e-Referral Service, and waits in its outbox until that is done. */
export function canSendDraftToErs({ ersServiceLink, draftSummary, reassignment }: OpenCase): boolean {
  return canCreateErsReferral({ ersServiceLink }, { outcome: draftSummary?.outcome, reassignment });
}

/** The same for an answer that the case does not hold. */
export function canCreateErsReferral(
  { ersServiceLink }: Pick<OpenCase, "ersServiceLink">,
  { outcome, reassignment }: Answer,
): boolean {
  return !reassignment && isComplete(ersServiceLink) && outcome?.isErs === true;
}

function isComplete(link: CaseErsLink | null | undefined): boolean {
  return Boolean(link?.enabled && link.serviceId && link.serviceLabel && link.specialityCode && link.clinicTypeCode);
}
