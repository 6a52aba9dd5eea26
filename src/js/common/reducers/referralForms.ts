import { List } from "immutable";
import type { ReferralForm } from "../records/ReferralForm";
import { mapOf, type Persistent } from "../utils/persistent";

/** The forms of the organisation that is managed, and the one open in their designer. */
export type ReferralFormsState = {
  forms: List<Persistent<ReferralForm>>;
  form: Persistent<ReferralForm> | null;
  formLayout: "desktop" | "mobile";
  /** Its place among the form's fields. */
  formSelectedField: number | null;
  templateKeys?: List<string>;
};

export const INITIAL_REFERRAL_FORMS_STATE = mapOf<ReferralFormsState>({
  forms: List(),
  form: null,
  formLayout: "desktop",
  formSelectedField: null,
});
