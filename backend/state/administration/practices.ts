/*
 * Lists, describes and saves practices for administrators. Saving first checks and converts the
 * whole form, then changes the practice in place, and finally compares it with a copy from before
 * to write the log and tell those concerned. The former state is needed both for the log and for
 * the news of a new group.
 */
import type { AdministeredPractice, GpSystemConfig } from "../../../src/js/common/records/practices/PracticeRecord";
import { jsonIn } from "../../fields";
import { oneOf, optional, optionalText, recordOf } from "../../readers";
import { versionOf } from "../../recordVersion";
import { byName } from "../byName";
import type { Organisation } from "../people/organisations";
import { DETAILS } from "../practices/practiceDetails";
import { describeDetails, withSecrets } from "../practices/practiceRecord";
import { type Managing, noteChange } from "../practices/settings";
import { tellOfNewGroup } from "../practices/transferOfCare";
import { Refusal } from "../Refusal";
import type { State } from "../State";
import { freeName } from "../services/serviceTree";
import { namesOfCcgs, parentCcgIn } from "./ccgs";

export const findPractices = ({ organisations }: State, keyword: string): Organisation[] =>
  organisations.search("practice", keyword).toSorted(byName);

export function describeAdministered(state: State, practice: Organisation): AdministeredPractice {
  // The first of ccgIds is the parent; any others follow it.
  const { removed, demo, testing, organisationType, ccgIds } = practice;
  const record = {
    ...describeDetails(practice),
    ...{ removed, demo, testing, organisationType },
    parentCcg: ccgIds?.[0],
    ccgs: namesOfCcgs(state),
  };
  // Taken from the form's fields only, so a change in the list of all groups does not make the
  // practice look changed.
  return { ...record, version: versionOf(record, PRACTICE_FIELDS) };
}

/** As the form sends them. */
export const PRACTICE_FIELDS = [
  ...(["name", "odsCode", "address", "directDialNumber", "contactEmail", "reportEmailAddress"] as const),
  ...(["primaryCareNetwork", "locality", "organisationType", "demo", "testing", "parentCcg", "systemConfig"] as const),
];

type PracticeForm = Record<(typeof PRACTICE_FIELDS)[number], string>;

/** Its people learn at once what their pages show of it. */
export function savePractice(managing: Managing, form: PracticeForm): void {
  const { state, practice } = managing;
  // The fields named here need converting or belong in the settings; those left in details go onto
  // the practice under their own names.
  const { demo, testing, parentCcg, systemConfig, contactEmail, primaryCareNetwork, locality, ...details } = form;
  // Without the practice itself, so that it can keep its own name and code. These lookups all come
  // before the first assignment, so a refusal leaves the practice untouched.
  const others = state.organisations.practices().filter(({ id }) => id !== practice.id);
  const name = freeName(others, details.name);
  const odsCode = freeCode(others, details.odsCode);
  const { id: ccgId } = parentCcgIn(state, parentCcg);
  const system = systemConfigIn(systemConfig, practice);

  // A shallow copy is enough because settings and ccgIds are replaced below, not edited. Changing
  // them in place would change the copy, too, and the log would miss it.
  const former = { ...practice };
  // The new values are worked out before any is assigned, so practice.address is still the old one
  // when the location is decided. For the groups, [4, 7, 9] with the new parent 7 becomes [7, 9]:
  // the former parent goes, and 7 is not listed twice.
  Object.assign(practice, details, {
    ...{ name, odsCode, demo: demo === "true", testing: testing === "true" },
    // Reports go nowhere with a blank in their address.
    reportEmailAddress: details.reportEmailAddress.trim(),
    // Groups that pay for it without being its parent stay.
    ccgIds: [ccgId, ...(practice.ccgIds ?? []).slice(1).filter((id) => id !== ccgId)],
    // Nobody has looked up yet where it has moved to.
    location: details.address === practice.address ? practice.location : undefined,
    settings: {
      ...practice.settings,
      contactEmail: contactEmail.trim(),
      primaryCareNetwork,
      locality,
      systemConfig: system,
    },
  } satisfies Partial<Organisation>);
  const changes = changesOf(state, former, practice);
  // Saving an unchanged form leaves no entry in the log, though the people of the practice are
  // still told.
  if (changes.length > 0) noteChange(managing, changes.join(", "));
  tellOfNewGroup(state, former, practice);
  for (const { person } of state.memberships.at(practice)) state.changed(person);
}

/**
 * " ab123 " becomes "AB123" before it is compared. An empty code is refused with 400, one that
 * another practice has with 409.
 */
function freeCode(others: Organisation[], typed: string): string {
  const odsCode = typed.trim().toUpperCase();
  if (!odsCode) throw new Refusal(400, "The ODS code is missing.");
  if (others.some((practice) => practice.odsCode === odsCode)) throw new Refusal(409, "This ODS code is in use.");
  return odsCode;
}

const systemConfigOf = recordOf({
  type: oneOf("EMIS", "SystemOne", "Disabled"),
  organisationId: optionalText,
  serverAddress: optionalText,
  username: optionalText,
  apiPassword: optionalText,
  apiKey: optionalText,
});

/** From JSON; a practice without any system sends an empty text. */
function systemConfigIn(text: string, { settings }: Organisation): GpSystemConfig | null {
  // An empty text is not parsed as JSON, which would fail. Without a type the result is null,
  // meaning no system.
  const { type, ...config } = optional(systemConfigOf)(text && jsonIn(text)) ?? {};
  return type ? withSecrets({ type, ...config }, settings?.systemConfig) : null;
}

/** What the practice's log can say of it, by the labels there: no password and no key. */
function describeForLog({ organisations }: State, practice: Organisation): Map<string, string> {
  const { settings, demo, testing, organisationType, ccgIds } = practice;
  // Where both have a field of the same name, the practice's own value wins over the one in its
  // settings.
  const fields: { [Field in keyof typeof DETAILS]?: string } = { ...settings, ...practice };
  const details = Object.entries(DETAILS) as [keyof typeof DETAILS, string][];
  // Labels become the keys of the map, so they must differ from each other. Demo goes before
  // testing when both are set.
  const told: [string, string | undefined][] = [
    ...details.map(([field, label]): [string, string | undefined] => [label, fields[field]]),
    ["Organisation type", organisationType],
    ["Practice type", demo ? "Demo" : testing ? "Testing" : "Live"],
    ["Parent CCG", organisations.ccgsOf(ccgIds)[0]?.name],
  ];
  // Empty and absent values both read "none", so going from one to the other is no change.
  return new Map(told.map(([label, text]) => [label, text || "none"]));
}

function changesOf(state: State, former: Organisation, practice: Organisation): string[] {
  const before = describeForLog(state, former);
  // The log gets new values only: a locality that has been cleared is told as "none" after its
  // label.
  const told = [...describeForLog(state, practice)].filter(([label, text]) => text !== before.get(label));
  // An absent config and null are made equal here, so that a practice without a system shows no
  // change.
  const [systemBefore, system] = [former, practice].map(({ settings }) => settings?.systemConfig ?? null);
  // Compares the whole config, password and key included, but the log gets only the type. A new
  // password for EMIS is told as "System: EMIS".
  const isSystemChanged = JSON.stringify(systemBefore) !== JSON.stringify(system);
  const changes = isSystemChanged ? [...told, ["System", system?.type ?? "none"]] : told;
  return changes.map(([label, text]) => `${label}: ${text}`);
}
