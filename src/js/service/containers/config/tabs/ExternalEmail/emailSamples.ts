import { cleanHtml } from "../../../../../common/utils/texts/cleanHtml";
import { html, type Markup } from "../../../../../common/utils/texts/markup";

/** What a template can say of a case, and what the preview says instead. */
export const EMAIL_PARAMS = {
  caseId: "9991234",
  serviceName: "Preview_Service",
  pathwayName: "Preview_Pathway",
  triageHubName: "Preview_Triage_Hub",
  icbName: "Preview_ICB",
  practiceName: "Preview_Practice",
  practiceEmail: "Preview_Practice_Email",
  practiceAddress: "Preview_Practice_Address",
  practiceDirectDialNumber: "02012345678",
  requesterName: "Preview_GP",
  patientName: "Preview_Patient",
  nhsNumber: "Preview_NHS_Number",
  patientDateOfBirth: "Preview_Patient_Date_Birth",
  patientAddress: "Preview_Patient_Address",
  form: "FORM_DATA",
};

type EmailKey = keyof typeof EMAIL_PARAMS;

export const EMAIL_PARAMS_KEYS = Object.keys(EMAIL_PARAMS) as EmailKey[];

/** A sample stays the text that it is, also where it looks like mark-up or like another placeholder. */
export function fillTemplate(template: string, samples: Record<EmailKey, string>): Markup {
  const filled = template.replace(/\$\{(\w+)\}/g, (placeholder, key) =>
    Object.hasOwn(samples, key) ? String(html`${samples[key as EmailKey]}`) : placeholder,
  );
  return cleanHtml(filled);
}
