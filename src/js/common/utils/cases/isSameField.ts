import type { ReferralFormField } from "../../records/forms/ReferralForm";
import type { Id } from "../../records/people/UserRecord";

const idsOf = ({ id, originalFieldId }: ReferralFormField): Id[] => [id, originalFieldId ?? id];

/** A copied form's fields have ids of their own, and remember what they were copied from. */
export function isSameField(one: ReferralFormField, other: ReferralFormField): boolean {
  const others = new Set(idsOf(other).map(String));
  return idsOf(one).some((id) => others.has(String(id)));
}
