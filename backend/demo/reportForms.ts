/*
 * Builds three forms while the module loads, handing shortForm a number, a title and a list of
 * fields that carry no ids of their own. Two of the lists are written out, and the third is
 * generated from region names. The treatment plan's dependentFieldId is a plain number, so it
 * relies on the numbering that shortForm gives to the fields.
 */
import type { ReferralFormField } from "../../src/js/common/records/forms/ReferralForm";
import { shortForm } from "./clinicForms";

/** With fields of every kind, one of which depends on another. */
export const TREATMENT_FORM = shortForm(520, "Treatment plan", [
  { name: "<p>Treatment</p>", componentType: "ExtraLongText", required: true },
  {
    name: "<p>Is a review needed?</p>",
    componentType: "Radios",
    description: "Yes\nNo",
    required: true,
  },
  {
    name: "<p>What should the review look at?</p>",
    componentType: "Text",
    required: true,
    dependentFieldId: 5201,
    dependentValue: "Yes",
  },
  {
    name: "<p>Weeks until the review</p>",
    componentType: "Number",
    unit: "weeks",
    numericValueMin: 0,
    numericValueMax: 52,
  },
  {
    name: "<p>Leaflet</p>",
    componentType: "Checkbox",
    description: "The patient should have our leaflet",
  },
  { name: "<p>Begin on</p>", componentType: "Date" },
]);

/**
 * Twice ten names, with five fields for each of them: 20 * 5 = 100. Their order is the order of
 * the form.
 */
const REGIONS = [
  ...["Scalp", "Face", "Ears", "Neck", "Chest", "Abdomen", "Upper back", "Lower back", "Shoulders", "Upper arms"],
  ...["Elbows", "Forearms", "Hands", "Fingernails", "Buttocks", "Thighs", "Knees", "Shins", "Feet", "Toenails"],
];

/** A hundred fields. */
export const EXAMINATION_FORM = shortForm(530, "Examination of the skin", REGIONS.flatMap(fieldsOf));

/**
 * Has to stay a function declaration: flatMap above runs before this line is reached, and a const
 * would not be initialised yet. flatMap also passes the index and the whole array, so a second
 * parameter added here would receive the index.
 */
function fieldsOf(region: string): Omit<ReferralFormField, "id">[] {
  return [
    {
      name: `<p>${region}</p>`,
      componentType: "Select",
      description: "Clear\nChanged\nNot seen",
    },
    { name: `<p>${region}: findings</p>`, componentType: "Text" },
    {
      name: `<p>${region}: largest lesion</p>`,
      componentType: "Number",
      unit: "mm",
    },
    { name: `<p>${region}: advice</p>`, componentType: "LongText" },
    {
      name: `<p>${region}: picture</p>`,
      componentType: "Checkbox",
      description: "Please send one",
    },
  ];
}

/** Nothing uses it yet. */
export const PATCH_TEST_FORM = shortForm(541, "Patch test request", [
  { name: "<p>What does the patient react to?</p>", componentType: "LongText", required: true },
  {
    name: "<p>Has the patient been tested before?</p>",
    componentType: "Radios",
    description: "No\nYes",
    required: true,
  },
]);
