/*
 * Changes how reports are delivered from the practices of a commissioning group. changeReports
 * picks the practices, reads the request against SETTINGS, writes the values onto the practice
 * objects themselves and notes the change for each practice. Only then does tellPeopleAt make the
 * pages of the people there fetch the new state.
 */
import { humanise } from "../../../src/js/common/utils/texts/humanise";
import { oneOf, optional, type Reader, settingsIn } from "../../readers";
import type { Membership } from "../people/memberships";
import type { Organisation } from "../people/organisations";
import { noteChange } from "../practices/settings";
import { Refusal } from "../Refusal";
import type { State } from "../State";

export const practicesOf = ({ organisations }: State, ccg: Organisation): Organisation[] =>
  organisations.practices().filter(({ ccgIds }) => ccgIds?.includes(ccg.id));

/** Their pages fetch what has changed. */
export function tellPeopleAt(state: State, practices: Organisation[]): void {
  // The set keeps somebody who works at two of the practices from being counted twice:
  // state.changed raises the person's version with each call.
  const people = new Set(practices.flatMap((practice) => state.memberships.at(practice).map(({ person }) => person)));
  for (const person of people) state.changed(person);
}

/**
 * Only the text "true" counts as ticked; the boolean true reads as false.
 */
const isTicked: Reader<boolean> = (given) => given === "true";
const reportMode = optional(oneOf("RequiresApproval", "SyncImmediately"));

const SETTINGS = {
  reportDeliverySetting: optional(oneOf("ThisPractice", "PatientAndThisPractice", "PatientPractice", "PromptMailbox")),
  ifShowPatientsSMS: isTicked,
  defaultCheckedPatientsSMS: isTicked,
  emisReportMode: reportMode,
  systemOneReportMode: reportMode,
};

/** Where reports go from the group's practices, or from one of them, and how they reach its GP system. */
export function changeReports(
  state: State,
  { person: manager, organisation: ccg }: Membership,
  given: unknown,
  practiceId?: string,
): void {
  // Without a practiceId this takes all of the group's practices. An id from another group matches
  // none and ends in the 404.
  const practices = practicesOf(state, ccg).filter(({ id }) => practiceId === undefined || String(id) === practiceId);
  if (practices.length === 0) throw new Refusal(404, "The group has no such practice.");
  const settings = Object.entries(settingsIn(SETTINGS, given));
  if (settings.length === 0) throw new Refusal(400, "No changes were made.");
  const change = settings.map(([name, value]) => `${humanise(name)}: ${value ?? "none"}`).join(", ");
  for (const practice of practices) {
    // A null value is stored as undefined, while the noted change calls it "none".
    Object.assign(practice, Object.fromEntries(settings.map(([name, value]) => [name, value ?? undefined])));
    noteChange({ state, manager, practice }, change);
  }
  tellPeopleAt(state, practices);
}
