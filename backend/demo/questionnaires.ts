/*
 * Defines two demo questionnaires and lists them together with one from clinicForms. Both are
 * built by shortForm from a number, a title and an ordered list of questions, and the conditions
 * within the first depend on that order.
 */
import { SYMPTOMS_FORM, shortForm } from "./clinicForms";

const SKIN = 515;
/**
 * Comes to 515 * 10 + 1 = 5151, and must stay the id of the question whether a cream was used, the
 * second in the list.
 */
const USED_CREAM = SKIN * 10 + 1;
/**
 * The value has to match an option of that question letter for letter.
 */
const ifCreamWasUsed = { dependentFieldId: USED_CREAM, dependentValue: "Yes" };

/** Asks for pictures among its questions; two of these are skipped by whoever has used no cream. */
export const SKIN_QUESTIONNAIRE = shortForm(SKIN, "Your skin", [
  { name: "<p>What has changed on your skin?</p>", componentType: "LongText", required: true },
  {
    name: "<p>Have you used a cream on it?</p>",
    componentType: "Radios",
    description: "Yes\nNo",
    required: true,
  },
  { name: "<p>Which cream?</p>", componentType: "Text", ...ifCreamWasUsed },
  {
    name: "<p>For how many days?</p>",
    componentType: "Number",
    numericValueMin: 0,
    numericValueMax: 365,
    ...ifCreamWasUsed,
  },
  {
    name: "<p>Please add a picture of the place, taken in daylight.</p>",
    componentType: "FileUpload",
    required: true,
    numericValueMin: 1,
    numericValueMax: 3,
  },
  {
    name: "<p><b>Thank you.</b> Your practice will look at this within two working days. If it gets worse before then, call 111.</p>",
    componentType: "ThankPageText",
  },
]);

/** For the pictures after the first one. */
export const PICTURE_QUESTIONNAIRE = shortForm(516, "About this picture", [
  { name: "<p>Which part of the body is it?</p>", componentType: "Text", required: true },
]);

export const QUESTIONNAIRES = [SKIN_QUESTIONNAIRE, SYMPTOMS_FORM, PICTURE_QUESTIONNAIRE];
