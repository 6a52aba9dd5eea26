/*
 * Turns the open case in the store into the flat object that is sent to the server as a report.
 * `prepareSubmissionData` takes the case out of the state once, and the helpers work on that plain
 * copy without changing anything. Besides the values it carries two verdicts, on missing answers
 * and on a missing destination; they are only reported here, so a draft with gaps is still built.
 * Without an open case the result is null.
 */
import type { MapOf } from "immutable";
import type { ReportOutcome } from "../../common/records/cases/CaseRecord";
import type { FieldAnswer, FieldValue } from "../../common/records/forms/ReferralForm";
import type { Id } from "../../common/records/people/UserRecord";
import { isSameId } from "../../common/reducers/caseRows";
import { checkIfShowByDependentField } from "../../common/utils/dependentFieldUtil";
import { plain } from "../../common/utils/store/persistent";
import type { OpenCase } from "../reducers/livecall/LiveCallState";
import type { SpecialistState } from "../store";

/** The report as the server takes it, as a draft and to be sent. */
export type SummarySubmission = {
  id: Id;
  /**
   * True when nothing is missing, not when something is empty.
   */
  emptyCheckResult: boolean;
  outcomeCheckResult: boolean;
  /**
   * Each form field adds a key made of its id, so field 7 is sent as `fields_7`.
   */
  [field: string]: unknown;
};

/**
 * A blank in one of these doesn't make the report incomplete, even if the field is marked as
 * required.
 */
const SHOWN_ONLY = ["StaticText", "FileUpload", "ThankPageText"];

/** Of the open case. `emailAddresses`: who else gets the report that is sent. */
export function prepareSubmissionData(
  state: MapOf<SpecialistState>,
  emailAddresses: string[] = [],
): SummarySubmission | null {
  const call = plain<OpenCase>(state.get("livecall").get("call"));
  if (!call) return null;
  const { draftSummary, reassignment } = call;
  const fieldValues = draftSummary?.fieldValues ?? [];
  // The department, pathway and triage hub go out under two sets of names with the same values.
  // The prefix on the field keys keeps answers from overwriting the fixed keys; if two entries
  // have the same field id, the later one wins.
  return {
    id: call.id,
    answers: call.request?.question?.map(({ answer }) => answer?.[0]?.answer) ?? [],
    outcome: draftSummary?.outcome?.id,
    outcomeDate: isDateAsked(call) ? draftSummary?.outcomeDate : undefined,
    references: draftSummary?.references?.map(({ id }) => id) ?? [],
    emailAddresses,
    reassignmentDepartmentId: reassignment?.departmentId,
    reassignmentPathwayId: reassignment?.pathwayId,
    reassignmentTriageHubId: reassignment?.triageHubId,
    draftDepartmentId: reassignment?.departmentId,
    draftPathwayId: reassignment?.pathwayId,
    draftTriageHubId: reassignment?.triageHubId,
    reassignmentSpecialistId: reassignment?.specialistId,
    isIntermediateCase: reassignment?.isIntermediateCase,
    emptyCheckResult:
      Boolean(draftSummary?.outcome?.fieldOptional) || !fieldValues.some((entry) => isMissing(entry, fieldValues)),
    outcomeCheckResult: hasDestination(call.specialistOutcomes, draftSummary?.outcome?.id, reassignment?.departmentId),
    ...Object.fromEntries(fieldValues.map((entry) => [`fields_${entry.field.id}`, answerOf(entry)])),
    ersReferralUbrn: call.ersReferralUbrn,
  };
}

/** Among several answers the field says which one is its own. */
function answerOf({ field, value, ...typed }: FieldValue): FieldAnswer | undefined {
  const own = field.valueField && typed[field.valueField];
  const { textValue, numericValue, booleanValue, dateValue } = typed;
  // `??` keeps 0, false and "" as answers. A field that names its place gets null when both that
  // place and `value` are empty, not a stray answer from elsewhere: with `valueField` "dateValue"
  // and only `booleanValue` false, null is sent, not false.
  return own ?? value ?? (field.valueField ? null : (textValue ?? numericValue ?? booleanValue ?? dateValue));
}

/** A date that was given for another outcome stays behind. */
function isDateAsked({ draftSummary, reassignment }: OpenCase): boolean {
  return Boolean(draftSummary?.outcome?.promptForDate) && !reassignment;
}

/**
 * Goes by the text of the answer: "  " trims to nothing and is missing, while 0 becomes "0" and
 * false becomes "false", which both count. All entries are needed because another answer can hide
 * this field.
 */
function isMissing(entry: FieldValue, all: FieldValue[]): boolean {
  const { required, componentType } = entry.field;
  const isEmpty = String(answerOf(entry) ?? "").trim() === "";
  return (
    isEmpty && Boolean(required) && !SHOWN_ONLY.includes(componentType) && checkIfShowByDependentField(entry.field, all)
  );
}

/** An outcome that passes the case on has to say where to. */
export function hasDestination(
  outcomes: ReportOutcome[] | undefined,
  outcomeId: Id | null | undefined,
  departmentId: Id | null | undefined,
): boolean {
  if (outcomeId === "reassign") return true;
  // The service is looked up in the case's own list of outcomes, not in the copy that the draft
  // holds. With no outcome chosen, or one that isn't in the list, nothing is found and the check
  // passes.
  const outcome = outcomes?.find(({ id }) => isSameId(id, outcomeId));
  return !outcome?.redirectService?.department?.id || Boolean(departmentId);
}
