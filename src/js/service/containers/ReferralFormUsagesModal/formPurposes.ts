import type { FormType } from "../../../common/records/forms/ReferralForm";

/** What each purpose is called in the menu that puts a form to use, and beside whoever uses it. */
export const FORM_PURPOSES: Record<FormType, { menu: string; tag: string }> = {
  inputForm: { menu: "Referral form", tag: "Referral form" },
  outputForm: { menu: "Specialist report", tag: "Specialist report" },
  chatForm: { menu: "Chat form", tag: "Chat" },
  prescreenForm: { menu: "Pre-screening form", tag: "Prescreen" },
  questionnaireForm: { menu: "Questionnaire form", tag: "Questionnaire" },
};

/** The same in the dialog's sentences. */
export const FORM_TYPE_LABELS: Record<FormType, string> = {
  inputForm: "input form",
  outputForm: "output form",
  chatForm: "chat form",
  prescreenForm: "pre-screening form",
  questionnaireForm: "questionnaire form",
};
