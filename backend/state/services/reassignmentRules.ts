/*
 * Keeps the rules by which cases are passed on to other services, both those of a service and
 * those of its single specialists. Specialists' rules live on their membership and replace the
 * service's as soon as they exist, even as an empty list; undefined means that the service's rules
 * hold. Requests are read by rulesIn, which keeps only targets on offer, and each of the two
 * saving functions answers with the full set from describeRules. rulesFor is the side that applies
 * the rules.
 */
import type { Id } from "../../../src/js/common/records/people/UserRecord";
import type {
  ReassignmentRuleSet,
  ReassignmentTarget,
  ServiceReassignmentRule,
} from "../../../src/js/common/records/services/ReassignmentRules";
import { anyId, listOf, oneOf, recordOf, settingsIn } from "../../readers";
import type { Membership } from "../people/memberships";
import { serviceKey } from "../people/organisations";
import type { Person } from "../people/people";
import { Refusal } from "../Refusal";
import type { State } from "../State";
import { inList } from "./ownLists";
import { colleagueIn, type Managing } from "./servicePeople";
import type { RedirectRule } from "./services";
import { takesOver } from "./specialists";

/**
 * By their own rules, or else by the service's, as far as somebody takes the cases over. Whoever has rules of their own
 * may have none left.
 */
export function rulesFor(state: State, person: Person, serviceId: Id): RedirectRule[] {
  const { memberships, services } = state;
  const own = memberships.find(person, serviceKey({ id: serviceId }))?.roles.redirects;
  // Rules are filtered when used and not deleted, so one whose target has nobody to take over at
  // present works again once somebody does.
  return (own ?? services.withId(serviceId)?.redirects ?? []).filter((rule) => {
    const target = services.withId(rule.serviceId);
    return target !== undefined && takesOver(state, target);
  });
}

export function describeRules(managing: Managing): ReassignmentRuleSet {
  const { service } = managing;
  const targets = targetsOf(managing);
  // The target is looked up among those on offer now, so a stored rule whose service is gone or
  // has become external is not shown.
  const describe = (rules: RedirectRule[] = []): ServiceReassignmentRule[] =>
    rules.flatMap(({ target, serviceId }) =>
      inList(targets, serviceId).map((targetDepartment) => ({
        department: { id: service.id },
        targetDepartment,
        target,
      })),
    );
  return {
    targets,
    departmentRules: describe(service.redirects),
    rules: specialistsOf(managing).flatMap(({ person: { id, fullname: name }, roles }) =>
      describe(roles.redirects).map((rule) => ({ ...rule, specialist: { id, name } })),
    ),
  };
}

/** The service itself comes first: its specialists pass cases on among each other, too. */
function targetsOf({ state, service }: Managing): ReassignmentTarget[] {
  // External services are not offered as targets.
  const others = state.services.list().filter((each) => each.id !== service.id && !each.isExternal);
  return [service, ...others].map(({ id, name, hospitalName }) => ({ id, name, hospitalName }));
}

const specialistsOf = ({ state, service }: Managing): Membership[] =>
  state.memberships.at(serviceKey(service)).filter(({ roles }) => roles.isSpecialist);

const RULES = {
  rules: listOf(
    recordOf({ specialistId: anyId, targetDepartmentId: anyId, target: oneOf("Inbox", "Specialist", "All") }),
  ),
};

/**
 * The specialist's id is needed only to sort the rules by person, and it is taken off before they
 * are stored.
 */
type GivenRule = RedirectRule & { specialistId?: Id };

/** What has gone since as a target is left out. */
function rulesIn(managing: Managing, given: unknown): GivenRule[] {
  const { rules } = settingsIn(RULES, given);
  // A missing list is refused, while an empty one is valid and clears the rules.
  if (!rules) throw new Refusal(400, "The request holds no rules.");
  const targets = targetsOf(managing);
  // The service id is taken from the matched target, so the stored rule holds the id as the
  // service has it and not as the request wrote it. A rule without a target kind is dropped.
  return rules.flatMap(({ targetDepartmentId, target, ...rule }) =>
    inList(targets, targetDepartmentId).flatMap(({ id: serviceId }) =>
      target ? [{ ...rule, target, serviceId }] : [],
    ),
  );
}

export function saveServiceRules(managing: Managing, given: unknown): ReassignmentRuleSet {
  const redirects = rulesIn(managing, given).map(({ target, serviceId }) => ({ target, serviceId }));
  // managing still holds the former record, so the answer is described from this new one;
  // otherwise it would show the old rules.
  const service = { ...managing.service, redirects };
  managing.state.services.save(service);
  return describeRules({ ...managing, service });
}

/** Those of all specialists: whoever had some and gets none may pass nothing on. */
export function saveOwnRules(managing: Managing, given: unknown): ReassignmentRuleSet {
  const rules = rulesIn(managing, given);
  // The loop goes over the service's specialists and not over the rules, so a rule for anybody
  // else has no effect.
  for (const { person, roles } of specialistsOf(managing)) {
    const redirects = rules
      .filter(({ specialistId }) => String(specialistId) === String(person.id))
      .map(({ target, serviceId }) => ({ target, serviceId }));
    // Somebody without rules before and now is left untouched and goes on following the service's.
    // Writing an empty list for them would cut them off from those rules.
    if (redirects.length > 0 || roles.redirects) changeOwnRules(managing, person, redirects);
  }
  return describeRules(managing);
}

/** From now on the service's rules hold for them. */
export function dropOwnRules(managing: Managing, specialistId: string): void {
  changeOwnRules(managing, colleagueIn(managing, specialistId).person, undefined);
}

/**
 * An empty list and undefined differ here: the first means that nothing is passed on, the second
 * hands the person back to the service's rules.
 */
function changeOwnRules({ state, service }: Managing, person: Person, redirects: RedirectRule[] | undefined): void {
  state.memberships.change(person, serviceKey(service), { roles: { redirects } });
}
