/*
 * Words the reason why a case is back. `lastResponse` looks for a redirection first, then for an
 * addendum, then for an open question, and falls back to `ANSWERED`; `lastQuestion` checks the
 * open question alone.
 */
import { List } from "immutable";
import type { CaseListEntry } from "../../common/records/cases/CaseRecord";
import type { Persistent } from "../../common/utils/store/persistent";

export type LastResponse = { label: string; icon?: "fa-envelope" | "fa-undo"; isRedirection?: boolean };

const ASKED: LastResponse = { label: "Additional information from requester", icon: "fa-envelope" };
const ANSWERED: LastResponse = { label: "dEvedude" };

/** Why a case that had been answered waits once more. */
export function lastResponse(call: Persistent<CaseListEntry>): LastResponse {
  const questions = call.get("request")?.get("question") ?? List();
  const last = questions.last();
  // The answer to the last question but one. With a single question there is none, and the summary
  // is read instead.
  const answered = questions.butLast().last()?.get("answer")?.first();
  // Once such an answer exists, a redirection in the summary no longer counts, even if the answer
  // has none.
  const service = answered ? answered.get("redirectedDepartment") : call.get("summary")?.get("redirectedDepartment");
  if (service?.get("id")) {
    const sender = call.get("responses")?.last()?.getIn(["department", "name"]);
    const from = sender ? ` from ${sender}` : "";
    const by = ` by ${call.getIn(["lastResponder", "name"])}`;
    return { label: `Redirected${from}${by}`, icon: "fa-undo", isRedirection: true };
  }
  if (last?.get("addendumDate")) return { label: "Addendum", icon: "fa-envelope" };

  // Only an explicit false counts here, not a missing value. Without any question the case is
  // never `ASKED`.
  return last && (waitsForAnswer(call) || call.get("ifAnswerLastQueston") === false) ? ASKED : ANSWERED;
}

/** The same where it matters only whether the referrer waits. */
export function lastQuestion(call: Persistent<CaseListEntry>): LastResponse {
  return waitsForAnswer(call) ? ASKED : ANSWERED;
}

function waitsForAnswer(call: Persistent<CaseListEntry>): boolean {
  const last = call.getIn(["request", "question"])?.last();
  const asker = last?.get("user");
  const isAskedByReferrer = asker?.get("isDoctor") && asker.get("practices")?.size;
  // An answer without a user is treated as no answer yet.
  return Boolean(isAskedByReferrer && !last?.get("answer")?.first()?.get("user"));
}
