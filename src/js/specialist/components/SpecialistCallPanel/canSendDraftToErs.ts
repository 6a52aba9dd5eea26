import { canCreateErsReferral } from "../../../common/utils/cases/canCreateErsReferral";
import type { OpenCase } from "../../reducers/livecall/LiveCallState";

/** Whether the report that the case holds so far would make a referral in the e-Referral Service. */
export function canSendDraftToErs(call: OpenCase): boolean {
  return canCreateErsReferral(call, { outcome: call.draftSummary?.outcome, reassignment: call.reassignment });
}
