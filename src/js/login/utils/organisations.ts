/*
 * Turns the server's answer about a user's organisations into the entries of the chooser, with
 * their keys and addresses, and tells whether there is anything to choose. Two tables link
 * applications and page paths to the lists of that answer. They serve to find the user's most
 * frequent sign-in and to see whether an address still leaves the organisation open.
 */
import type { LoginApp, UserOrganisationAnswer } from "../../common/records/people/UserOrganisationAnswer";
import type { Id, OrganisationEntry } from "../../common/records/people/UserRecord";
import { rolePageAddress } from "../../common/utils/pages/pages";
import { systemAreasOf } from "../../common/utils/session/systemAreas";
import { fitsSearch } from "../../common/utils/texts/searchText";

type Kind = "system" | "service" | "practice" | "ccg";

/** One choice; a system area's id is its address. */
export type ChooserEntry = OrganisationEntry & { type: Kind };

/** Nothing to choose: the rights in the system count as one organisation. */
export function isSimplePermissions(answer: UserOrganisationAnswer): boolean {
  const system = systemAreasOf(answer).length > 0 ? 1 : 0;
  // One right and one practice make 2, which is a choice; three rights and no organisation make 1,
  // which is none.
  return system + answer.managingPractices.length + answer.managingServices.length + answer.managingCcgs.length <= 1;
}

/** All choices in their order. The phone application has no pages for the system areas. */
export function entriesOf(answer: UserOrganisationAnswer, inApp: boolean): ChooserEntry[] {
  return [
    ...(inApp ? [] : systemEntries(answer)),
    ...sorted("service", answer.managingServices),
    ...sorted("practice", answer.managingPractices),
    ...sorted("ccg", answer.managingCcgs),
  ];
}

function systemEntries(answer: UserOrganisationAnswer): ChooserEntry[] {
  return systemAreasOf(answer).map(({ name, address }) => ({ type: "system", id: address, name }));
}

function sorted(type: Kind, organisations: OrganisationEntry[]): ChooserEntry[] {
  // The map makes a new array, so sorting leaves the server's answer in its order. Numeric
  // comparison puts 9 before 10, and ids may be numbers or text.
  return organisations
    .map((organisation) => ({ ...organisation, type }))
    .sort((one, other) => String(one.id).localeCompare(String(other.id), "en", { numeric: true }));
}

export function entryKey({ type, id }: ChooserEntry): string {
  // Ids repeat between kinds, so the kind is part of the key: "service_9" and "practice_9" are two
  // entries.
  return type === "system" ? String(id) : `${type}_${id}`;
}

export function fitsKeyword({ name, hospitalName }: OrganisationEntry, keyword: string): boolean {
  return fitsSearch(keyword, name, hospitalName);
}

export function entryAddress({ type, ...organisation }: ChooserEntry): string {
  return type === "system" ? String(organisation.id) : rolePageAddress(type, organisation);
}

type OrganisationList = "managingPractices" | "managingServices" | "managingCcgs";

/**
 * An entry without a list belongs to the system and needs no organisation. The Record type makes
 * the compiler ask for an entry when LoginApp grows.
 */
const PLACES: Record<LoginApp, { page: string; among?: OrganisationList }> = {
  doctor: { page: "doctor", among: "managingPractices" },
  practice: { page: "practices", among: "managingPractices" },
  specialist: { page: "specialist", among: "managingServices" },
  service: { page: "services", among: "managingServices" },
  ccg: { page: "ccgs", among: "managingCcgs" },
  reports: { page: "reports" },
  users: { page: "vornalixAdmin" },
  practices: { page: "vornalixAdmin" },
  vornalixAdmin: { page: "vornalixAdmin" },
};

const CLINICIANS_PAGES: Record<string, OrganisationList> = {
  "/doctor": "managingPractices",
  "/specialist": "managingServices",
};

/** Those among which somebody chooses before the page opens: other programs' links name a patient, but seldom these. */
export function choiceFor(address: string): OrganisationList | undefined {
  // The page's own address serves as the base, so that relative addresses such as "/doctor" can be
  // parsed. An empty id counts as missing.
  const { pathname, searchParams } = new URL(address, window.location.href);
  return searchParams.get("id") ? undefined : CLINICIANS_PAGES[pathname];
}

export type FrequentLogin = { organisation: string; isClinician: boolean; page: string; organisationId?: Id };

/** Where the user mostly works, unless that is no choice any more. */
export function frequentLogin(answer: UserOrganisationAnswer): FrequentLogin | null {
  const { app, organisationId } = answer.mostLoginRecord ?? {};
  // The name comes from the server, so one that the table lacks gives null instead of failing in
  // the lookup below.
  if (!app || !Object.hasOwn(PLACES, app)) return null;
  const { page, among } = PLACES[app];
  const isClinician = app === "doctor" || app === "specialist";
  if (!among) return { organisation: "System", isClinician, page };
  // Compared as text, because the record may hold "10" where the list holds 10.
  const organisation = answer[among].find(({ id }) => String(id) === String(organisationId));
  return organisation ? { organisation: organisation.name, isClinician, page, organisationId } : null;
}
