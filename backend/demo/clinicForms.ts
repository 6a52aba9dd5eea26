import type { ReferralForm, ReferralFormField } from "../../src/js/common/records/forms/ReferralForm";
import { complete } from "../state/forms/fieldKinds";

/** A short form: one field under the other on every screen. */
export function shortForm(id: number, name: string, fields: Omit<ReferralFormField, "id">[]): ReferralForm {
  const rows = fields.map(() => "0fr").join(" ");
  return {
    id,
    name,
    gridTemplateCols: "1fr",
    gridTemplateRows: rows,
    gridTemplateColsMobile: "1fr",
    gridTemplateRowsMobile: rows,
    fields: fields.map((field, index) => ({
      id: id * 10 + index,
      row: index + 1,
      col: 1,
      rowMobile: index + 1,
      colMobile: 1,
      ...complete(field),
    })),
  };
}

export const ADVICE_FORM = shortForm(511, "Advice request", [
  {
    name: "<p>Your question</p>",
    componentType: "ExtraLongText",
    required: true,
    thirdPartyDataKey: "reasonForReferral",
  },
  { name: "<p>Relevant history</p>", componentType: "LongText" },
  {
    name: "<p>Current medication</p>",
    componentType: "LongText",
    thirdPartyDataKey: "clinicalInformation.medication",
  },
]);

export const CHEST_PAIN_FORM = shortForm(512, "Before you refer for chest pain", [
  {
    name: "<p>For chest pain at rest or in the last 12 hours, call <b>999</b> instead.</p>",
    componentType: "StaticText",
  },
  {
    name: "<p>Is the pain brought on by exertion?</p>",
    componentType: "Radios",
    description: "Yes\nNo\nNot known",
    required: true,
  },
  {
    name: "<p>Resting ECG</p>",
    componentType: "Select",
    description: "Normal\nAbnormal\nNot done",
    required: true,
  },
]);

export const REPORT_FORM = shortForm(513, "Specialist report", [
  { name: "<p>Advice</p>", componentType: "ExtraLongText", required: true },
  { name: "<p>Follow-up</p>", componentType: "LongText" },
]);

/** A questionnaire that patients answer themselves. */
export const SYMPTOMS_FORM = shortForm(514, "Your symptoms", [
  { name: "<p>What troubles you most?</p>", componentType: "LongText", required: true },
  {
    name: "<p>How long have you had it?</p>",
    componentType: "Radios",
    description: "Less than a week\nUp to a month\nLonger",
    required: true,
  },
]);
