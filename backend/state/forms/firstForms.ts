import type { FieldKind, ReferralForm } from "../../../src/js/common/records/forms/ReferralForm";
import { complete } from "./fieldKinds";

const wholeForm = { row: 1, col: 1, rowMobile: 1, colMobile: 1 };
const componentType: FieldKind = "ExtraLongText";

/** One question, which can't be left out. */
const formAsking = (id: number, name: string, question: string): ReferralForm => ({
  id,
  name,
  fields: [complete({ id, name: question, componentType, required: true, ...wholeForm })],
});

/** What a service's cases are written on until it has forms of its own. */
export const FIRST_FORMS = {
  inputForm: formAsking(1, "Referral form", "Your question"),
  outputForm: formAsking(2, "Specialist report", "Advice"),
};
