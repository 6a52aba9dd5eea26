import dayjs from "dayjs";
import type { Id } from "../../../src/js/common/records/people/UserRecord";
import { fitsSearch } from "../../../src/js/common/utils/texts/searchText";
import { SHOWN_DATE } from "../../../src/js/common/utils/times/dates";
import { bareNumber } from "../patients/patientLookUp";
import type { Choice } from "../services/choice";
import type { Case } from "./Case";

/** Without a selection everything is meant; an empty one means nothing. */
export const isAmong = (selected: readonly unknown[] | null | undefined, value: unknown): boolean =>
  !selected || selected.map(String).includes(String(value));

/** What has no such value passes: nothing could be ticked to bring it back. */
export const isAmongOrWithout = (selected: readonly unknown[] | null | undefined, value: unknown): boolean =>
  value === undefined || isAmong(selected, value);

/** Each once, by its id. */
export const distinct = <Item extends { id?: Id }>(items: Item[]): Item[] => [
  ...new Map(items.map((item) => [item.id, item])).values(),
];

/** By its number, its patient or its referrer. */
export function isFound({ id, patient, requester }: Case, searchKey: string): boolean {
  const isNumber = String(id) === searchKey.trim() || patient.hasNumber(bareNumber(searchKey));
  return isNumber || fitsSearch(searchKey, patient.fullName, requester.fullname);
}

/** Days are "DD/MM/YYYY"; as long as one is half typed, it restricts nothing. */
export function isWithin(time: number, from: string | null | undefined, to: string | null | undefined): boolean {
  const [first, last] = [from, to].map((text) => dayjs(text ?? "", SHOWN_DATE, true));
  const isEarly = first?.isValid() && dayjs(time).isBefore(first, "day");
  const isLate = last?.isValid() && dayjs(time).isAfter(last, "day");
  return !isEarly && !isLate;
}

/** As filters by type name it. */
export function kindOf({ type, choice, questionnaire }: Case): string {
  if (choice?.service.isExternal) return "EMAIL";
  if (questionnaire) return "PatientQuestionnaire";
  return type === "TEXT" ? "DEVEDUDE" : type;
}

export const isUrgent = ({ pathway, triageHub }: Choice) => Boolean(pathway?.urgent || triageHub?.urgent);
