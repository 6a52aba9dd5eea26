/*
 * Shared building blocks for the demonstration's cases: times, named choices of a service, the
 * people who answer, form answers and drawn pictures. A ChoiceName leads through CHOICES to the
 * three ids by which the state finds a Choice, and the service of that Choice leads on to the
 * specialist. The helpers keep no state of their own; those that need services or people are
 * handed the State and look them up in it.
 */
import dayjs from "dayjs";
import type { FieldAnswer, ReferralForm, ReferralFormField } from "../../src/js/common/records/forms/ReferralForm";
import { ISO_DATE } from "../../src/js/common/utils/times/dates";
import type { Upload } from "../fields";
import type { Answers } from "../state/cases/formAnswers";
import type { Person } from "../state/people/people";
import type { State } from "../state/State";
import type { Choice } from "../state/services/choice";
import { demoPerson } from "./people";

/**
 * In milliseconds, like the times from Date.now() that they are added to and taken from.
 */
export const HOUR = 60 * 60_000;
export const DAY = 24 * HOUR;

/**
 * Reads the clock on each call, so two calls may differ by some milliseconds. Where times must fit
 * together, take one and reckon from it. Fractions work: 0.5 is 30 minutes.
 */
export const hoursAgo = (hours: number) => Date.now() - hours * HOUR;

/** After the last item comes the first one again. */
export const at = <Item>(items: readonly Item[], place: number): Item =>
  items[Math.floor(place) % items.length] as Item;

/** Services, with the pathway and triage hub that a case went to, by their ids. */
export const CHOICES = {
  dermatology: ["1", "", ""],
  rashes: ["1", "11", ""],
  skinCancer: ["1", "12", "121"],
  blisters: ["1", "13", "131"],
  nails: ["1", "13", "132"],
  cardiology: ["2", "", ""],
  chestPain: ["2", "21", "211"],
  heartFailure: ["2", "22", ""],
  feeding: ["3", "31", ""],
  behaviour: ["3", "32", ""],
  cataract: ["5", "51", ""],
  breathing: ["4", "", ""],
  gastroenterology: ["6", "", ""],
  endocrinology: ["7", "", ""],
  diabetes: ["7", "71", "711"],
  veins: ["9", "91", ""],
  headache: ["10", "101", ""],
  suddenHeadache: ["10", "101", "1011"],
  neurology: ["10", "102", ""],
  haematology: ["12", "", ""],
  anaemia: ["12", "1201", ""],
  bloodCounts: ["12", "1202", ""],
  leukaemia: ["12", "1202", "12021"],
  clots: ["12", "1203", ""],
  rheumatology: ["13", "", ""],
  swollenJoints: ["13", "1301", ""],
  hotJoint: ["13", "1301", "13011"],
  gout: ["13", "1302", ""],
  sleep: ["14", "", ""],
} satisfies Record<string, [string, string, string]>;

/**
 * Drawn from the keys of CHOICES, so a new choice there can be used at once and a misspelt name
 * does not compile.
 */
export type ChoiceName = keyof typeof CHOICES;

/** Who answers for each service. */
const SPECIALISTS: Record<string, string> = {
  "1": "specialist",
  "2": "smartcard",
  "3": "partner",
  "4": "roving",
  "6": "oncall",
  "7": "roving",
  "9": "clots",
  "10": "triage",
  "12": "haematologist",
  "13": "joints",
  "14": "sleep",
};

/**
 * Spreads the three ids in their order of service, pathway and hub: skinCancer asks for "1", "12"
 * and "121".
 */
export function choose({ services }: State, name: ChoiceName): Choice {
  return services.choose(...CHOICES[name]);
}

/**
 * Goes by the service alone, so rashes and skinCancer, both of service 1, have the same specialist
 * whatever the pathway or hub.
 */
export function specialistOf(state: State, { service }: Choice): Person {
  return demoPerson(state, SPECIALISTS[String(service.id)] ?? "");
}

/** These words in the form's first field for text, and something likely in the required ones. */
export function filledIn(form: ReferralForm | null | undefined, words: string): Answers {
  const isText = ({ componentType }: ReferralFormField) =>
    ["Text", "LongText", "ExtraLongText"].includes(componentType);
  // Without a form this is undefined, and so is the field looked up below. The two are then equal,
  // and the words are the answer for whichever id is asked.
  const first = form?.fields.find(isText);
  // Returns a function that is asked field by field. Ids are compared as strings, since the caller
  // gives a string. Optional fields, and required ones that depend on another field, get undefined
  // and so stay unanswered.
  return (fieldId) => {
    const field = form?.fields.find(({ id }) => String(id) === fieldId);
    if (field === first) return words;
    return field?.required && !field.dependentFieldId ? likelyAnswer(field) : undefined;
  };
}

/**
 * The types without a case of their own take the first line of the description, so one that lists
 * several lines answers with the first; without a description there is no answer.
 */
function likelyAnswer({ componentType, description }: ReferralFormField): FieldAnswer | undefined {
  if (componentType === "Number") return 8;
  if (componentType === "Confirmation") return true;
  if (componentType === "Date") return dayjs().subtract(2, "month").format(ISO_DATE);
  return description?.split("\n")[0];
}

/** A drawn stand-in for a photograph. */
export function picture(name: string, skin: string, lesion: string): Upload {
  // Both colours are set into the drawing as they are, so they must be valid SVG colours. The
  // darker spot and the scale are the same in each picture, and the pictures differ just by skin
  // and lesion.
  const drawing = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 640 480" width="640" height="480">
    <rect width="640" height="480" fill="${skin}"/>
    <ellipse cx="330" cy="235" rx="84" ry="66" fill="${lesion}" transform="rotate(-18 330 235)"/>
    <ellipse cx="350" cy="222" rx="40" ry="28" fill="#3b2219" opacity=".55"/>
    <path d="M80 430h200M80 420v20M180 424v12M280 420v20" stroke="#333" stroke-width="3"/>
    <text x="160" y="405" font-family="sans-serif" font-size="18" fill="#333">10 mm</text></svg>`;
  return { name, type: "image/svg+xml", bytes: Buffer.from(drawing) };
}
