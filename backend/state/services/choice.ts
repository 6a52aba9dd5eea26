import { isCollection } from "immutable";
import type { Id } from "../../../src/js/common/records/people/UserRecord";
import type {
  PathwayRecord,
  ServiceRecord,
  ServiceSettings,
  TriageHubRecord,
} from "../../../src/js/common/records/services/ServiceRecord";
import {
  COMMUNICATION_OPTIONS,
  getDepartmentPropertyValue,
} from "../../../src/js/common/utils/cases/settingInheritance";
import { FIRST_FORMS } from "../forms/firstForms";
import type { State } from "../State";
import { isStaffed } from "./specialists";

/** Where a referrer turns to: a service, one of its pathways, one of that pathway's triage hubs. */
export type Choice = { service: ServiceRecord; pathway?: PathwayRecord; triageHub?: TriageHubRecord };

const inForce = <Key extends keyof ServiceSettings>({ service, pathway, triageHub }: Choice, key: Key) =>
  getDepartmentPropertyValue(service, key, pathway?.id, triageHub?.id);

type ContactOptions = Record<(typeof COMMUNICATION_OPTIONS)[number], boolean>;

/**
 * A service outside the system is written to, whatever it has offered before: nobody there would hear a call. Any other
 * is out of reach as long as nobody answers for it.
 */
export function contactOptions(state: State, choice: Choice): ContactOptions {
  const { isExternal } = choice.service;
  const isAnswered = isExternal || isStaffed(state, choice.service);
  const isPossible = (option: keyof ContactOptions) => isAnswered && (!isExternal || option === "supportsMail");
  return Object.fromEntries(
    COMMUNICATION_OPTIONS.map((option) => [option, isPossible(option) && inForce(choice, option) === true]),
  ) as ContactOptions;
}

export const callStrategyOf = (choice: Choice) => inForce(choice, "callStrategy");

/** Advice on where to turn, from a choice that offers no way of contact. */
export function signpostingOf(state: State, choice: Choice): string | null {
  const offersContact = Object.values(contactOptions(state, choice)).includes(true);
  return (!offersContact && inForce(choice, "signposting")) || null;
}

const CASE_SETTINGS = [
  "specialistOutcomes",
  "outcomes",
  "prescreenForm",
  "inputForm",
  "outputForm",
  "chatForm",
  "openAttachmentsOnDesktop",
] as const;

type CaseSettings = Pick<ServiceSettings, (typeof CASE_SETTINGS)[number]>;

/** Of a service outside the system, in the order in which its referrers are offered them. */
export function emailAddressesOf({ services }: State, choice: Choice): string[] {
  const further = inForce(choice, "externalEmailAddresses")?.toJS() ?? [];
  const all = [services.hospitalOf(choice.service)?.externalEmail ?? "", ...further];
  return all.filter(Boolean).map((address) => address.toLowerCase());
}

/** The mail to such a service, if it has one of its own; HTML with placeholders. */
export const emailTemplateOf = (choice: Choice): string => inForce(choice, "externalEmailTemplate") || "";

const plain = (value: unknown) => (isCollection(value) ? value.toJS() : value);

/** By the ids of pathway and triage hub. A service's record is never edited, so they are worked out once. */
const caseSettings = new WeakMap<ServiceRecord, Map<string, CaseSettings>>();

/** The forms of a case's request and report, and what the report may end with. */
export function caseSettingsOf(choice: Choice): CaseSettings {
  const known = caseSettings.get(choice.service) ?? new Map<string, CaseSettings>();
  caseSettings.set(choice.service, known);
  const node = `${choice.pathway?.id}/${choice.triageHub?.id}`;
  const found = known.get(node);
  if (found) return found;
  const settings = Object.fromEntries(CASE_SETTINGS.map((key) => [key, plain(inForce(choice, key))])) as CaseSettings;
  for (const key of ["inputForm", "outputForm"] as const) {
    if (!settings[key]?.fields.length) settings[key] = FIRST_FORMS[key];
  }
  known.set(node, settings);
  return settings;
}

/** What its referrers fill in. */
export function formsOf(choice: Choice) {
  const { inputForm = null, prescreenForm = null } = caseSettingsOf(choice);
  return { inputForm, prescreenForm };
}

/** A triage hub or pathway is staffed by its own roles; with none, by everybody. */
export const staffOf = ({ pathway, triageHub }: Choice): Id[] =>
  (triageHub ?? pathway)?.roles?.map(({ id }) => id) ?? [];
