/*
 * Maps the state of a case to the step a click leads to, testing from the top so that the first
 * match decides.
 */
import type { CaseRow } from "../../../common/components/TableCells/rows";

export type NextStep = "continueDraft" | "dialAgain" | "resendQuestionnaire" | "readReport" | "review";

/** What a click on a case leads to, by the state that the case is in. */
export function nextStepOf(call: CaseRow): NextStep | undefined {
  const [type, status] = [call.get("type"), call.get("status")];
  if (type === "TEXT" && status === "TERMINATED") return "continueDraft";
  if (type === "CALL" && ["CREATED", "TERMINATED", "HUNGUP"].includes(status)) return "dialAgain";
  if (call.get("departmentId")) return call.get("summary") ? "readReport" : "review";

  const questionnaire = call.get("questionnaire");
  // Expiry is tested before the status: a questionnaire that is both expired and "Completed" gives
  // "resendQuestionnaire". Without a questionnaire, or with another status, the result is
  // undefined.
  if (questionnaire?.get("isExpired")) return "resendQuestionnaire";
  switch (questionnaire?.get("status")) {
    case "Completed":
      return "readReport";
    case "Invited":
    case "Interacted":
      return "review";
  }
}
