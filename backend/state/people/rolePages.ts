/*
 * Decides which page a person works on and which organisation that page stands for. A membership's
 * kind and roles pick the page, and the table gives the session slot behind it. Choosing an
 * organisation writes that slot; finding the start page reads it back, and turns to system rights
 * for people without memberships. The specialist and services pages share one slot, so a choice on
 * one holds for the other.
 */
import type { LoginApp } from "../../../src/js/common/records/people/UserOrganisationAnswer";
import { ADMINISTRATION_RIGHTS } from "../../../src/js/common/utils/session/systemAreas";
import { Refusal } from "../Refusal";
import type { State } from "../State";
import type { Membership } from "./memberships";
import type { OrganisationKind } from "./organisations";
import type { Person } from "./people";
import type { CurrentOrganisations, Session } from "./sessions";

/** The pages that work for one organisation. */
export const ROLE_PAGES = {
  doctor: { app: "doctor", kind: "practice", slot: "currentPracticeId" },
  practices: { app: "practice", kind: "practice", slot: "currentManagingPracticeId" },
  specialist: { app: "specialist", kind: "service", slot: "currentManagingServiceId" },
  services: { app: "service", kind: "service", slot: "currentManagingServiceId" },
  ccgs: { app: "ccg", kind: "ccg", slot: "currentManagingCcgId" },
} satisfies Record<string, { app: LoginApp; kind: OrganisationKind; slot: keyof CurrentOrganisations }>;

export type RolePage = keyof typeof ROLE_PAGES;

/** Makes the organisation current for the pages of its kind; without an id, the only one there is. */
export function workFor(state: State, session: Session, page: RolePage, id?: number): void {
  const { app, kind, slot } = ROLE_PAGES[page];
  const choices = state.memberships.of(session.person, kind);
  const only = choices.length === 1 ? choices[0] : undefined;
  // With memberships 4 and 9 of the page's kind, id 9 takes the second and id 5 is refused.
  // Without an id those two leave the session as it was, and nothing is recorded.
  const chosen = id === undefined ? only : choices.find(({ organisation }) => organisation.id === id);
  if (!chosen && id !== undefined) throw new Refusal(403, "You do not work for this organisation.");
  if (!chosen) return;

  session.current[slot] = chosen.organisation.id;
  session.workplace = chosen.organisation;
  // The hospital follows the service; leaving the service clears both slots together.
  if (kind === "service") session.current.currentManagingHospitalId = chosen.organisation.hospitalId;
  // The flag is only read here: while it stands, each choice is recorded as a sign-in, and these
  // entries later decide which sign-in was the most frequent.
  const event = session.justSignedIn ? "sign_in_success" : "open_page";
  state.journal.record({ event, person: session.person, organisation: chosen.organisation, app });
}

/** Where a signed-in person starts; nothing for somebody without any organisation or right. */
export function homeOf(state: State, { person, current }: Session): string | undefined {
  const memberships = state.memberships.of(person);
  const [first, another] = memberships;
  if (!first) return systemHomeOf(person);
  // Looks in the slot of the membership's own page, since the two practice pages keep separate
  // slots.
  const isCurrent = (membership: Membership) =>
    current[ROLE_PAGES[pageOf(membership)].slot] === membership.organisation.id;
  // A single membership is taken even when it is not current yet. With several, the first current
  // one wins; if none is, the path carries no id: `/doctor` instead of `/doctor?id=7`.
  const chosen = another ? memberships.find(isCurrent) : first;
  // Without an organisation the page asks for one.
  return chosen ? `/${pageOf(chosen)}?id=${chosen.organisation.id}` : `/${pageOf(first)}`;
}

/** The administration has something for them. */
export const opensAdministration = ({ rights }: Person) =>
  ADMINISTRATION_RIGHTS.some((right) => rights.includes(right));

export const administersSystem = ({ rights }: Person) =>
  rights.some((right) => ["canAdministerSystem", "canManageSystemPractices", "canManageSystemUsers"].includes(right));

export const readsReports = ({ rights }: Person) =>
  rights.some((right) => ["canAdministerSystem", "canReportUsage"].includes(right));

function systemHomeOf(person: Person): string | undefined {
  if (opensAdministration(person)) return "/vornalixAdmin";
  return readsReports(person) ? "/reports" : undefined;
}

/** Where somebody does an organisation's work. */
export function pageOf({ organisation, roles }: Membership): RolePage {
  // A doctor who also manages the practice gets the doctor page.
  if (organisation.kind === "practice") return roles.isDoctor || roles.isDoctorAssistant ? "doctor" : "practices";
  if (organisation.kind === "service") return roles.isSpecialist ? "specialist" : "services";
  return "ccgs";
}

/** Secretaries and managers count as administrators: the phone application has no page for them. */
export function roleOf(state: State, person: Person): "doctor" | "specialist" | "admin" {
  const pages = state.memberships.of(person).map(pageOf);
  // Assistants work on the doctor page and so come out as doctors too. Being a doctor in one place
  // outweighs being a specialist in another.
  if (pages.includes("doctor")) return "doctor";
  return pages.includes("specialist") ? "specialist" : "admin";
}
