import type { ReferralFormField } from "../../src/js/common/records/ReferralForm";
import { shortForm } from "./clinicForms";

/** With fields of every kind, one of which depends on another. */
export const TREATMENT_FORM = shortForm(520, "Treatment plan", [
  { name: "<p>Treatment</p>", componentType: "ExtraLongText", required: true, valueField: "textValue" },
  {
    name: "<p>Is a review needed?</p>",
    componentType: "Radios",
    description: "Yes\nNo",
    required: true,
    valueField: "textValue",
  },
  {
    name: "<p>What should the review look at?</p>",
    componentType: "Text",
    required: true,
    valueField: "textValue",
    dependentFieldId: 5201,
    dependentValue: "Yes",
  },
  {
    name: "<p>Weeks until the review</p>",
    componentType: "Number",
    type: "number",
    unit: "weeks",
    numericValueMin: 0,
    numericValueMax: 52,
    valueField: "numericValue",
  },
  {
    name: "<p>Leaflet</p>",
    componentType: "Checkbox",
    type: "checkbox",
    description: "The patient should have our leaflet",
    valueField: "booleanValue",
  },
  { name: "<p>Begin on</p>", componentType: "Date", type: "date", valueField: "dateValue" },
]);

const REGIONS = [
  ...["Scalp", "Face", "Ears", "Neck", "Chest", "Abdomen", "Upper back", "Lower back", "Shoulders", "Upper arms"],
  ...["Elbows", "Forearms", "Hands", "Fingernails", "Buttocks", "Thighs", "Knees", "Shins", "Feet", "Toenails"],
];

/** A hundred fields. */
export const EXAMINATION_FORM = shortForm(530, "Examination of the skin", REGIONS.flatMap(fieldsOf));

function fieldsOf(region: string): Omit<ReferralFormField, "id">[] {
  return [
    {
      name: `<p>${region}</p>`,
      componentType: "Select",
      description: "Clear\nChanged\nNot seen",
      valueField: "textValue",
    },
    { name: `<p>${region}: findings</p>`, componentType: "Text", valueField: "textValue" },
    {
      name: `<p>${region}: largest lesion</p>`,
      componentType: "Number",
      type: "number",
      unit: "mm",
      valueField: "numericValue",
    },
    { name: `<p>${region}: advice</p>`, componentType: "LongText", valueField: "textValue" },
    {
      name: `<p>${region}: picture</p>`,
      componentType: "Checkbox",
      type: "checkbox",
      description: "Please send one",
      valueField: "booleanValue",
    },
  ];
}
