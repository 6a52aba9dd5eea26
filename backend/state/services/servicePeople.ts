import type { Id } from "../../../src/js/common/records/people/UserRecord";
import { isSent } from "../cases/caseAccess";
import { createAccount, type NewAccount } from "../people/accounts";
import type { Membership, Rights } from "../people/memberships";
import { invite } from "../people/newcomers";
import { serviceKey } from "../people/organisations";
import type { Person } from "../people/people";
import { Refusal } from "../Refusal";
import type { State } from "../State";
import { isToCome } from "./rotaTimes";
import type { Service } from "./services";

/** Who manages a service, and which. */
export type Managing = { state: State; manager: Person; service: Service };

/** Whoever is no specialist belongs to a service by these. */
export const SERVICE_RIGHTS = [
  "canRead",
  "canReport",
  "canManagePatientFlow",
  "canConfigureReferralForms",
  "canManageConfiguration",
  "canBookErs",
  "canGenerateReportWithPID",
] as const satisfies (keyof Rights)[];

/** "isAdmin" is the administrative access, which brings others along. */
export type GivenRight = "isAdmin" | Exclude<(typeof SERVICE_RIGHTS)[number], "canRead">;

/** Nobody gives or takes what they may not do themselves. */
const NEEDS_ITSELF: GivenRight[] = ["canConfigureReferralForms", "canManageConfiguration"];

/** Who manages people, and who reads the patients' names in reports, is for another manager to say. */
const GIVEN_BY_OTHERS: GivenRight[] = ["isAdmin", "canGenerateReportWithPID"];

const NO_ROLE = "Please select a role.";

/** What somebody may do for a service, or is there. */
export type Standing = keyof Rights | "isSpecialist";

/** One of these is enough. */
export function serviceManagedBy(state: State, manager: Person, id: string, ...standings: Standing[]): Service {
  const service = state.services.withId(Number(id));
  const { roles, rights } = (service && state.memberships.find(manager, serviceKey(service))) ?? {};
  const isAllowed = standings.some((each) => (each === "isSpecialist" ? roles?.isSpecialist : rights?.[each]));
  if (!service || !isAllowed) throw new Refusal(403, "You may not do this for this service.");
  return service;
}

/** Of the service; an id as a request brings it. */
export function colleagueIn({ state, service }: Managing, userId: string): Membership {
  const found = state.memberships.at(serviceKey(service)).find(({ person }) => String(person.id) === userId);
  if (!found) throw new Refusal(404, "This person does not belong to the service.");
  return found;
}

type NewColleague = {
  account: NewAccount;
  isSpecialist: boolean;
  isAdmin: boolean;
  roleIds: string[];
  rights: Rights;
  isInvited: boolean;
};

/** Belongs to the service from now on, and can sign in once the account is set up. */
export function createColleague({ state, service }: Managing, colleague: NewColleague): void {
  const { isSpecialist, isAdmin, rights, isInvited } = colleague;
  if (!isSpecialist && !isAdmin && !holdsAny(rights)) throw new Refusal(400, NO_ROLE);
  const roleIds = isSpecialist ? rolesIn(service, colleague.roleIds) : [];
  const person = createAccount(state, colleague.account);
  state.memberships.add(person, serviceKey(service), { isSpecialist, isAdmin, roleIds }, rights);
  if (isInvited) invite(state, person);
}

/** Somebody who has an account; they keep what they are there already. */
export function addColleague(
  { state, service }: Managing,
  userId: string,
  as: { isAdmin: true } | { isSpecialist: true; roleIds: string[] },
): void {
  const person = state.people.withId(Number(userId));
  if (!person) throw new Refusal(404, "There is no such user.");
  const key = serviceKey(service);
  const known = state.memberships.find(person, key);
  const roles =
    "isAdmin" in as
      ? as
      : {
          isSpecialist: true,
          roleIds: [...new Set([...(known?.roles.roleIds ?? []), ...rolesIn(service, as.roleIds)])],
        };
  if (known) state.memberships.change(person, key, { roles });
  else state.memberships.add(person, key, roles);
  state.changed(person);
}

export function giveRight(managing: Managing, userId: string, right: GivenRight, isGiven: boolean): void {
  const { state, manager, service } = managing;
  const { person } = colleagueIn(managing, userId);
  const key = serviceKey(service);
  if (GIVEN_BY_OTHERS.includes(right) && person === manager) {
    throw new Refusal(403, "Nobody changes their own access.");
  }
  if (right !== "isAdmin" && NEEDS_ITSELF.includes(right) && !state.memberships.find(manager, key)?.rights[right]) {
    throw new Refusal(403, "You do not have this right yourself.");
  }
  state.memberships.change(
    person,
    key,
    right === "isAdmin"
      ? { roles: { isAdmin: isGiven }, rights: { canRead: isGiven } }
      : { rights: { [right]: isGiven } },
  );
  const { roles, rights } = colleagueIn(managing, userId);
  if (!roles.isSpecialist && !roles.isSecretary && !holdsAny(rights)) leave(managing, person);
  state.changed(person);
}

export const holdsAny = (rights: Rights): boolean => SERVICE_RIGHTS.some((right) => rights[right]);

/** At this service; the profile keeps its own. */
export function changeJobTitle(managing: Managing, userId: string, jobTitle: string): void {
  const { person } = colleagueIn(managing, userId);
  managing.state.memberships.change(person, serviceKey(managing.service), { roles: { jobTitle } });
  managing.state.changed(person);
}

export function removeSpecialist(managing: Managing, userId: string): void {
  const { state, manager, service } = managing;
  const { person, roles } = colleagueIn(managing, userId);
  if (person === manager) throw new Refusal(403, "Nobody removes themselves.");
  if (!roles.isSpecialist) throw new Refusal(400, "This person is no specialist of the service.");
  if (holdersOfOpenCases(state, service).has(person)) throw new Refusal(400, "There are still incomplete cases.");
  leave(managing, person);
  state.changed(person);
}

/**
 * Theirs to answer, or to pass on before they leave. Nobody else can keep a call that is booked with them; a report that
 * waits for its release needs them no more. What was only assigned to them goes back to their colleagues by itself.
 */
export function holdersOfOpenCases({ cases }: State, { id }: Service): Set<Person | undefined> {
  const open = cases
    .list()
    .filter((each) => each.choice?.service.id === id && isSent(each) && each.stage !== "completed")
    .filter(({ exchange }) => !exchange.awaitsRelease);
  return new Set(open.map(({ specialist }) => specialist));
}

function leave(managing: Managing, person: Person): void {
  const { state, service } = managing;
  endDuties(managing, person);
  state.memberships.retire(person, serviceKey(service));
  state.sessions.leave(person, serviceKey(service));
}

/** The service neither rings them nor tells them of its rota any more. */
export function endDuties({ state, service }: Pick<Managing, "state" | "service">, person: Person): void {
  const key = serviceKey(service);
  const rosterRoleNotifiers = service.rosterRoleNotifiers?.filter(({ user }) => user.id !== person.id);
  state.services.save({ ...service, rosterRoleNotifiers });
  const duties = state.rota.of(person, "", key.id).filter(({ serviceId }) => serviceId === key.id);
  // What was worked stays.
  state.rota.remove(duties.filter(isToCome));
  person.pauses = person.pauses.filter(({ serviceId }) => serviceId !== key.id);
}

/** A service that has roles gives every specialist at least one of them. */
export function rolesIn({ roles = [] }: Service, wanted: string[]): Id[] {
  const chosen = roles.filter(({ id }) => wanted.includes(String(id)));
  if (chosen.length !== new Set(wanted).size) throw new Refusal(400, "The service has no such role.");
  if (roles.length > 0 && chosen.length === 0) throw new Refusal(400, NO_ROLE);
  return chosen.map(({ id }) => id);
}
