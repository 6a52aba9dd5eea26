import type { CaseRecord } from "../../common/records/cases/CaseRecord";
import type { Id } from "../../common/records/people/UserRecord";
import { isSameId } from "../../common/reducers/caseRows";
import type { SignedInUser } from "../../common/utils/session/currentOrganisation";
import type { Persistent } from "../../common/utils/store/persistent";

/** Whether the user may add to the report: their service has written the latest one, and it still stands. */
export function getIsAddAddendum(call: Persistent<CaseRecord> | null | undefined, user: SignedInUser): boolean {
  const ersStatus = call?.get("ersStatus");
  const isFinished = call?.get("status") === "COMPLETED" && !call.get("clarified") && !call.get("summaryQueued");
  if (!call || !isFinished || (ersStatus && ersStatus !== "Submitted")) return false;

  const ownServices = user?.get("hospitalDepartments");
  const isOwn = (id: Id | undefined) => ownServices?.some((service) => isSameId(service.get("id"), id)) ?? false;
  const responses = call.get("responses");
  return Boolean(responses?.some((response) => isOwn(response.getIn(["department", "id"])))) && hasKeptCase(call);
}

/** The latest report, addenda aside, exists and has not passed the case on. */
function hasKeptCase(call: Persistent<CaseRecord>): boolean {
  const latest = call.getIn(["request", "question"])?.findLast((question) => !question.get("addendumDate"));
  if (!latest) {
    const summary = call.get("summary");
    return Boolean(summary && !summary.get("redirectedDepartment"));
  }
  const answer = latest.get("answer")?.first();
  return Boolean(answer?.get("user") && !answer.get("redirectedDepartment"));
}
