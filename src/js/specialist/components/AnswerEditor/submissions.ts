/*
 * Turns an edited answer into the flat request for saving or for sending. Both share the id, the
 * outcome and the fields, but a saved destination travels under draft names and a sent one under
 * reassignment names.
 */
import type { FieldAnswer } from "../../../common/records/forms/ReferralForm";
import type { Id } from "../../../common/records/people/UserRecord";
import { canCreateErsReferral } from "../../../common/utils/cases/canCreateErsReferral";
import type { AnswerSubmission } from "../../actions/answerSaving";
import type { OpenCase } from "../../reducers/livecall/LiveCallState";
import { REDIRECT_CASE } from "../ReportEditor/outcomes";
import type { EditedAnswer } from "./getCallInitData";

/** Of a redirection that the specialist chose freely only the outcome is remembered. */
export function answerToSave(id: Id, answer: EditedAnswer): AnswerSubmission {
  const target = answer.outcome?.id === REDIRECT_CASE.id ? undefined : answer.reassignment;
  // Missing parts are sent as null, not left out.
  return {
    ...common(id, answer),
    draftDepartmentId: target?.departmentId ?? null,
    draftPathwayId: target?.pathwayId ?? null,
    draftTriageHubId: target?.triageHubId ?? null,
  };
}

/**
 * Here a freely chosen destination goes along as well, with its specialist if there is one.
 */
export function answerToSend(call: OpenCase, answer: EditedAnswer): AnswerSubmission {
  const { reassignment } = answer;
  return {
    ...common(call.id, answer),
    isErs: canCreateErsReferral(call, answer),
    reassignmentDepartmentId: reassignment?.departmentId ?? null,
    reassignmentPathwayId: reassignment?.pathwayId ?? null,
    reassignmentTriageHubId: reassignment?.triageHubId ?? null,
    reassignmentSpecialistId: reassignment?.specialistId ?? null,
    // An outcome that passes the case on does so to a service that sees it first.
    isIntermediateCase: Boolean(reassignment?.outcome),
  };
}

function common(id: Id, { outcome, form }: EditedAnswer): AnswerSubmission {
  // Field 12 with the value "Yes" becomes `fields_12: "Yes"`. Without a form there are no such
  // entries.
  const fields = (form?.get("fields") ?? []).map((field): [string, FieldAnswer | undefined] => [
    `fields_${field.get("id")}`,
    field.get("value"),
  ]);
  return { id, outcomeId: outcome?.id ?? null, ...Object.fromEntries(fields) };
}
