import type { CheckboxItem } from "./CheckboxList";

/** The types that lists of cases can be narrowed to. */
export const typeList: readonly CheckboxItem<string>[] = [
  { label: "dEvedude", value: "TEXT" },
  { label: "Patient questionnaire", value: "PatientQuestionnaire" },
  { label: "Call Direct", value: "CALL" },
  { label: "Video Call", value: "VIDEO" },
];

/** Those of the practice's own inbox, which also holds cases sent to providers outside. */
export const inboxTypeList: readonly CheckboxItem<string>[] = [
  { label: "dEvedude", value: "TEXT" },
  { label: "Email to external provider", value: "EMAIL" },
  { label: "Patient questionnaire", value: "PatientQuestionnaire" },
  { label: "Call Direct", value: "CALL" },
  { label: "Video Call", value: "VIDEO" },
];

/** The server has two names for what was written to a specialist; they share a box. */
const boxOf = (type: string): string => (type === "DEVEDUDE" ? "TEXT" : type);

export const boxesOfTypes = (types: readonly string[]): string[] => types.map(boxOf);

/** The types that are asked for once these boxes are ticked; where nothing has changed, under their former names. */
export function typesOfBoxes(boxes: readonly string[], types: readonly string[]): string[] {
  const former = types.filter((type) => boxes.includes(boxOf(type)));
  const added = boxes.filter((box) => !boxesOfTypes(types).includes(box));
  return [...former, ...added];
}
