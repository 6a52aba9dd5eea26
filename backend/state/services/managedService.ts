/*
 * Builds the view of a service for somebody who works there: its stored record, enriched with what
 * is worked out on request, such as who is first on call, its position, its people and their
 * rights. The viewer's membership is both the condition for seeing anything and the source of the
 * rights put into the record. describeColleague turns one membership into an entry of the staff
 * lists, and is exported for use with a single person as well.
 */
import dayjs from "dayjs";
import type {
  ServiceRecord,
  ServiceRole,
  ServiceUserEntry,
} from "../../../src/js/common/records/services/ServiceRecord";
import { ISO_DATE } from "../../../src/js/common/utils/times/dates";
import { jsonIn } from "../../fields";
import { isSent } from "../cases/caseAccess";
import { isSecureAddress } from "../cases/caseMails";
import { describeAccount } from "../people/accounts";
import type { Membership } from "../people/memberships";
import { serviceKey } from "../people/organisations";
import type { Person } from "../people/people";
import { Refusal } from "../Refusal";
import type { State } from "../State";
import { isOnHoliday } from "./availability";
import { byCallOrder } from "./callOrder";
import { firstsOnCall } from "./firstOnCall";
import { isLive } from "./onCall";
import { holdersOfOpenCases, holdsAny } from "./servicePeople";
import { positionOf } from "./servicePosition";
import type { Service } from "./services";

export type ManagedService = {
  department: ServiceRecord;
  /** What the fields of a form can take over from an e-RS referral. */
  templateKeys: string[];
};

/** A service as those who work for it see it, with what this one may do there. */
export function describeManaged(state: State, viewer: Person, serviceId: string): ManagedService {
  const stored = state.services.withId(Number(serviceId));
  // An unknown service leaves the membership undefined too, so it meets the same 403 as a service
  // the viewer does not belong to.
  const membership = stored && state.memberships.find(viewer, serviceKey(stored));
  if (!membership) throw new Refusal(403, "You do not work for this service.");
  // A copy, so the first on call put into the roles for this answer does not get into the stored
  // record.
  const service = { ...stored, roles: describeRoles(state, stored) };
  const people = state.memberships.at(serviceKey(service));
  const compare = byCallOrder(state, service);
  const busy = holdersOfOpenCases(state, service);
  // Only somebody who holds no open case of this service is marked as removable, so that no case
  // loses its holder.
  const describe = (each: Membership) => describeColleague(state, service, each, !busy.has(each.person));
  // Later entries win over earlier ones: the viewer's rights and the values worked out here
  // replace fields of the same name from the stored service.
  return {
    department: {
      ...service,
      ...positionOf(state, stored),
      ...membership.rights,
      isSpecialist: membership.roles.isSpecialist === true,
      currentUserIsValidEmail: isSecureAddress(viewer.username),
      supportsRealtimeCalls: isLive(service),
      firstCaseDate: firstCaseDate(state, service),
      parentCcgName: state.organisations.ccgsOf(service.ccgIds)[0]?.name,
      intermediateServices: service.intermediateServices ?? [],
      forms: service.forms ?? [],
      specialists: people
        .filter(({ roles }) => roles.isSpecialist)
        .toSorted((one, other) => compare(one.person, other.person))
        .map(describe),
      admins: people.filter(({ rights }) => holdsAny(rights)).map(describe),
    },
    templateKeys: [...new Set([...state.referrals.values()].flatMap(({ formData }) => keysIn(jsonIn(formData))))],
  };
}

/**
 * Indexes the first on call by role id, then looks up each role of the service. A role with nobody
 * first gets null, and a service without a list of roles stays without one.
 */
function describeRoles(state: State, service: Service): ServiceRole[] | undefined {
  const firsts = new Map(firstsOnCall(state, service).map(({ role, person }) => [role, person.id]));
  return service.roles?.map((role) => ({ ...role, firstOnCallUserId: firsts.get(role.id) ?? null }));
}

/** With the way to each, joined by dots. A list is taken over as a whole, and a record may be. */
function keysIn(data: unknown, way = ""): string[] {
  if (typeof data !== "object" || data === null || Array.isArray(data)) return [];
  // A record adds its own key and then those inside it: { patient: { name: "A", tags: [1] } }
  // gives patient, patient.name and patient.tags. The caller puts the keys of many referrals into
  // a Set, since they largely share the same ones.
  return Object.entries(data).flatMap(([key, value]) => [way + key, ...keysIn(value, `${way}${key}.`)]);
}

function firstCaseDate({ cases }: State, { id }: Service): string | undefined {
  // Cases still being written don't count, nor do those whose choice is another service.
  const sent = cases.list().filter((each) => each.choice?.service.id === id && isSent(each));
  // The length is checked first because Math.min of nothing is Infinity, which is no date.
  return sent.length > 0 ? dayjs(Math.min(...sent.map(({ created }) => created))).format(ISO_DATE) : undefined;
}

/**
 * Callers that leave canRemove out get an entry that can't be removed, so permission has to be
 * given expressly.
 */
export function describeColleague(
  state: State,
  service: Service,
  { person, roles, rights }: Omit<Membership, "organisation">,
  canRemove = false,
): ServiceUserEntry {
  // The job title held at this service goes before the person's general introduction.
  // ifCustomerRule asks whether redirects exist at all, so an empty list still counts as having
  // rules of one's own.
  return {
    ...rights,
    ...describeAccount(person),
    name: person.fullname,
    username: person.username,
    introduction: roles.jobTitle ?? person.profile.introduction,
    isSpecialist: roles.isSpecialist === true,
    isServiceAdmin: roles.isAdmin === true,
    roles: service.roles?.filter((role) => roles.roleIds?.includes(role.id)) ?? [],
    departments: state.memberships.of(person, "service").map(({ organisation }) => ({
      id: organisation.id,
      name: organisation.name,
    })),
    isAway: isOnHoliday(state, person, service.id),
    canRemove,
    ifCustomerRule: roles.redirects !== undefined,
  };
}
