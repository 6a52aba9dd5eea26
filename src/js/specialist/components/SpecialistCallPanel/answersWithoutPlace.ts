import type { FieldValue } from "../../../common/records/forms/ReferralForm";
import { isSameField } from "../../../common/utils/cases/isSameField";
import { checkIfShowByDependentField } from "../../../common/utils/dependentFieldUtil";
import type { OpenCase } from "../../reducers/livecall/LiveCallState";
import { hasAnswers } from "../../utils/clearingFields";

/** What the specialist has written on the case and would lose with its former form. */
export function answersWithoutPlace(call: OpenCase): FieldValue[] {
  const { clarified, currentOutputForm, draftSummary, request } = call;
  const answer = request?.question?.at(-1)?.answer?.[0];
  const { outcome, fieldValues: written = [] } = (clarified ? answer : draftSummary) ?? {};
  // An outcome's own form stays as it is.
  if (outcome?.form) return [];
  const hasPlace = ({ field }: FieldValue) => currentOutputForm?.fields.some((one) => isSameField(field, one));
  return written
    .filter((one) => hasAnswers([one]) && checkIfShowByDependentField(one, written) && !hasPlace(one))
    .map((one) => ({ ...one, field: { ...one.field, dependentFieldId: undefined } }));
}
