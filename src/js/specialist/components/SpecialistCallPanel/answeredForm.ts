/*
 * Copies a form with each field's value taken from the answers, and makes it persistent. A field
 * without an answer loses any value it had.
 */
import type { FieldValue, ReferralForm } from "../../../common/records/forms/ReferralForm";
import { type Persistent, persist } from "../../../common/utils/store/persistent";
import { answerTo } from "../../utils/answerTo";

/** The form with the case's answers in it. */
export function answeredForm(form: ReferralForm, answers?: FieldValue[]): Persistent<ReferralForm> {
  const fields = form.fields.map((field) => ({ ...field, value: answerTo(field, answers)?.value }));
  return persist<ReferralForm>({ ...form, fields });
}
