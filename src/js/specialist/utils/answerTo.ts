import type { FieldValue, ReferralFormField } from "../../common/records/forms/ReferralForm";
import { isSameId } from "../../common/reducers/caseRows";

/** Answers to a field that was copied since name its original. */
export function answerTo(
  { id }: Pick<ReferralFormField, "id">,
  answers: FieldValue[] | null | undefined,
): FieldValue | undefined {
  return answers?.find(
    ({ field }) => isSameId(field.id, id) || Boolean(field.originalFieldId && isSameId(field.originalFieldId, id)),
  );
}
