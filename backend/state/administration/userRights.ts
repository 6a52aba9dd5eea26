import type { Membership, Rights, Roles } from "../people/memberships";
import type { Organisation, OrganisationKind } from "../people/organisations";
import type { Person, SystemRight } from "../people/people";
import { levelsOf } from "../practices/practicePeople";
import { noteChange } from "../practices/settings";
import { Refusal } from "../Refusal";
import type { State } from "../State";
import { endDuties } from "../services/servicePeople";
import { demandGranting, mustLeaveAdministrator } from "./powerOverUsers";

/** Who looks after users, and whom of them. */
export type Administering = { state: State; administrator: Person; person: Person };

/** To send cases for clinicians is kept as a role; so is to manage anything but a practice. */
type Right = keyof Rights | "canCreateDoctorCase";

const isRole = (right: Right, kind: OrganisationKind) =>
  right === "canCreateDoctorCase" || (right === "canWrite" && kind !== "practice");

/** In the words of the practice's log. */
const PRACTICE_RIGHTS = {
  canReport: "see the practice's figures",
  canConfigureReferralForms: "design its forms",
  canManageHistoricalCases: "manage its historical cases",
  canManageDraftCases: "finish its drafts",
  canCreateDoctorCase: "send cases on behalf of a clinician",
  canViewPracticeFiles: "see its patients' files",
  canWrite: "manage the practice",
} satisfies Partial<Record<Right, string>>;

/** What can be chosen for somebody. All else that they may do there stays. */
const OFFERED: Record<OrganisationKind, readonly Right[]> = {
  practice: Object.keys(PRACTICE_RIGHTS) as (keyof typeof PRACTICE_RIGHTS)[],
  service: [
    "canReport",
    "canConfigureReferralForms",
    "canManagePatientFlow",
    "canManageConfiguration",
    "canWrite",
    "canBookErs",
  ],
  ccg: ["canRead", "canWrite", "canAdministerAuthority"],
  trust: [],
};

/** Any of them opens the practice manager's page. */
const PRACTICE_MANAGEMENT = [
  "canRead",
  "canWrite",
  "canReport",
  "canConfigureReferralForms",
  "canManageHistoricalCases",
] as const satisfies Right[];

export function rightsHeldBy({ roles, rights }: Membership): Right[] {
  const held = (Object.keys(rights) as (keyof Rights)[]).filter((right) => rights[right]);
  return roles.isDoctorAssistant ? [...held, "canCreateDoctorCase"] : held;
}

export const managesPractice = (rights: Rights): boolean => PRACTICE_MANAGEMENT.some((right) => rights[right]);

export const administers = (membership: Membership): boolean =>
  membership.roles.isAdmin === true || rightsHeldBy(membership).length > 0;

const NO_ADMINISTRATOR: Roles = {
  isAdmin: false,
  isDoctorAssistant: false,
  newUserAddedReminder: false,
  userLockedAddedReminder: false,
};

/** In place of those that were chosen before; none ends all that they may do there besides seeing patients. */
export function giveRights(administering: Administering, organisation: Organisation, given: string[]): void {
  const { state, person } = administering;
  // Only secretaries send cases for clinicians.
  const chosen = given.includes("canCreateDoctorCase") ? [...given, "canManageDraftCases"] : given;
  const offered = OFFERED[organisation.kind];
  if (!chosen.every((right) => offered.some((each) => each === right))) {
    throw new Refusal(400, "There is no such right at this organisation.");
  }
  const known = state.memberships.find(person, organisation);
  if (chosen.length === 0) {
    if (known) endRights(administering, known);
    return;
  }
  const isGiven = (right: Right) => chosen.includes(right);
  const { kind } = organisation;
  const rights: Rights = Object.fromEntries(
    offered.filter((right) => !isRole(right, kind)).map((right) => [right, isGiven(right)]),
  );
  // Where reading can't be chosen by itself, it comes and goes with managing: nobody manages what they can't see.
  const wasManager = known?.rights.canWrite === true;
  if (!offered.includes("canRead") && isGiven("canWrite") !== wasManager) rights.canRead = isGiven("canWrite");
  const all = { ...known?.rights, ...rights };
  const isAdmin = kind === "practice" ? managesPractice(all) : isGiven("canWrite");
  const roles = { ...(!isAdmin && NO_ADMINISTRATOR), isAdmin, isDoctorAssistant: isGiven("canCreateDoctorCase") };
  if (kind === "practice" && levelsOf({ roles: { ...known?.roles, ...roles }, rights: all }).length === 0) {
    throw new Refusal(
      400,
      `"View Patient Files" can't be the only right at a practice. Please choose another one, too.`,
    );
  }
  if (!known) state.memberships.add(person, organisation, {});
  state.memberships.change(person, organisation, { roles, rights });
  const words = Object.entries(PRACTICE_RIGHTS).flatMap(([right, does]) => (chosen.includes(right) ? does : []));
  tell(administering, organisation, `may ${words.join(", ")}`);
}

function endRights(administering: Administering, { organisation, roles, rights }: Membership): void {
  const { state, person } = administering;
  if (roles.isDoctor || roles.isSpecialist || roles.isSecretary) {
    const none = Object.fromEntries(Object.keys(rights).map((right) => [right, false]));
    state.memberships.change(person, organisation, { roles: NO_ADMINISTRATOR, rights: none });
  } else {
    const service = organisation.kind === "service" && state.services.withId(organisation.id);
    if (service) endDuties({ state, service }, person);
    leave(administering, organisation);
  }
  tell(administering, organisation, "has no administrative rights any more");
}

/** The organisation still knows what they were there. */
export function leave({ state, person }: Administering, organisation: Organisation): void {
  state.memberships.retire(person, organisation);
  state.sessions.leave(person, organisation);
}

/** The person's pages, and whoever reads the practice's log. */
export function tell({ state, administrator, person }: Administering, organisation: Organisation, words: string): void {
  state.changed(person);
  if (organisation.kind !== "practice") return;
  noteChange({ state, manager: administrator, practice: organisation }, `${person.fullname} ${words}`);
}

/** The others are given elsewhere, and stay. */
const SYSTEM_RIGHTS: SystemRight[] = [
  "canManageSystemUsers",
  "canManageSystemPractices",
  "canReportUsage",
  "canAdministerSystem",
  "canManageReportConfig",
  "canDeleteCase",
];

/** By their names without "can". */
export function giveSystemRights({ state, administrator, person }: Administering, names: string[]): void {
  demandGranting(administrator);
  const chosen = SYSTEM_RIGHTS.filter((right) => names.includes(right.slice("can".length)));
  if (chosen.length !== new Set(names).size) throw new Refusal(400, "There is no such right in the system.");
  const rights = [...person.rights.filter((right) => !SYSTEM_RIGHTS.includes(right)), ...chosen];
  mustLeaveAdministrator(state, person, { rights });
  person.rights = rights;
  state.changed(person);
}
