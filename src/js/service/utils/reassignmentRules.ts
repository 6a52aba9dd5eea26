import { List, type MapOf, OrderedMap } from "immutable";
import type { Id } from "../../common/records/people/UserRecord";
import type {
  ReassignmentRuleSet,
  ReassignmentTarget,
  ServiceReassignmentRule,
  SpecialistReassignmentRule,
} from "../../common/records/services/ReassignmentRules";
import type { ServiceUserEntry } from "../../common/records/services/ServiceRecord";
import type { Holding } from "../../common/utils/store/holding";
import { mapOf, type Persistent, patch, persist } from "../../common/utils/store/persistent";

/** A specialist's own, or the service's, which names nobody. */
export type Rule = ServiceReassignmentRule & Partial<Pick<SpecialistReassignmentRule, "specialist">>;

export type Rules = List<Persistent<Rule>>;

export type RuleSet = {
  targets: List<Persistent<ReassignmentTarget>>;
  /** With the edits that are not saved, as the service's are. */
  rules: Rules;
  departmentRules: Rules;
  /** As the server has told them. */
  originRules: Rules;
  originDepartmentRules: Rules;
  /** Of the service's rules: with them begin the edits of whoever follows these. */
  copies: Rules;
};

/** The lists that are edited. */
export type RuleList = "rules" | "departmentRules";

type Known = Holding<{ id: Id }>;

/** Without `ifCustomerRule` they follow the service's rules, until they are given some of their own. */
export type RuleFollower = Holding<Pick<ServiceUserEntry, "id" | "name" | "ifCustomerRule">>;

const isOf =
  (specialist?: Known) =>
  (rule: Persistent<Rule>): boolean =>
    rule.get("specialist")?.get("id") === specialist?.get("id");

const decidesOn =
  (target: Known, specialist?: Known) =>
  (rule: Persistent<Rule>): boolean =>
    rule.get("targetDepartment").get("id") === target.get("id") && isOf(specialist)(rule);

/** None if nothing may go to this target. */
export const ruleFor = (rules: Rules, target: Known, specialist?: Known): Persistent<Rule> | undefined =>
  rules.find(decidesOn(target, specialist));

/** Of the same rule; -1 if there is none. */
export const positionOf = (rules: Rules, target: Known, specialist?: Known): number =>
  rules.findIndex(decidesOn(target, specialist));

export const nameOf = (specialist: RuleFollower) => mapOf({ id: specialist.get("id"), name: specialist.get("name") });

/** The same rules for somebody else. */
export const copiedTo = (specialist: RuleFollower, rules: Rules): Rules =>
  rules.map((rule) => rule.set("specialist", nameOf(specialist)));

/** What holds until the edits are saved. */
export const savedRules = (list: RuleList, set: MapOf<RuleSet>): Rules =>
  list === "rules" ? set.get("originRules").concat(set.get("copies")) : set.get("originDepartmentRules");

export const withoutEdits = (set: MapOf<RuleSet>, list: RuleList): MapOf<RuleSet> =>
  list === "rules"
    ? patch(set, { rules: set.get("originRules"), copies: List() })
    : patch(set, { departmentRules: set.get("originDepartmentRules") });

/** What holds for this specialist stands among the specialists' rules, to be shown and edited. */
export function withRulesOf(set: MapOf<RuleSet>, specialist: RuleFollower): MapOf<RuleSet> {
  if (specialist.get("ifCustomerRule") || savedRules("rules", set).some(isOf(specialist))) return set;
  const copy = copiedTo(specialist, set.get("originDepartmentRules"));
  return patch(set, { rules: set.get("rules").concat(copy), copies: set.get("copies").concat(copy) });
}

/** As the server wants to have them. */
export const sentRules = (rules: Rules) =>
  rules.toArray().map((rule) => ({
    departmentId: rule.get("department").get("id"),
    specialistId: rule.get("specialist")?.get("id"),
    targetDepartmentId: rule.get("targetDepartment").get("id"),
    target: rule.get("target"),
  }));

/** By what they decide on: no order of theirs means anything. */
const decisionsOf = (rules: Rules): OrderedMap<string, Persistent<Rule>> =>
  OrderedMap(
    rules.map((rule) => [`${rule.get("specialist")?.get("id")} ${rule.get("targetDepartment").get("id")}`, rule]),
  );

function editsOf(list: RuleList, set: MapOf<RuleSet>) {
  const [edited, origin] = [decisionsOf(set.get(list)), decisionsOf(savedRules(list, set))];
  return {
    changed: edited.filter((rule, key) => rule.get("target") !== origin.get(key)?.get("target")),
    removed: origin.filterNot((_rule, key) => edited.has(key)),
  };
}

export function isUnsaved(list: RuleList, set: MapOf<RuleSet>): boolean {
  const { changed, removed } = editsOf(list, set);
  return !(changed.isEmpty() && removed.isEmpty());
}

export function toldRules({ targets = [], rules = [], departmentRules = [] }: Partial<ReassignmentRuleSet>) {
  const [own, service] = [persist<Rule[]>(rules), persist<Rule[]>(departmentRules)];
  return mapOf<RuleSet>({
    targets: persist(targets),
    rules: own,
    departmentRules: service,
    originRules: own,
    originDepartmentRules: service,
    copies: List(),
  });
}

/** What is edited here, beside whatever others have decided by now. */
export function withLatest(
  set: MapOf<RuleSet>,
  latest: MapOf<RuleSet>,
  specialists: List<RuleFollower>,
): MapOf<RuleSet> {
  const own = editsOf("rules", set);
  const edits = own.changed.merge(own.removed);
  const begun = specialists.filter((one) => edits.some(isOf(one))).reduce(withRulesOf, latest);
  const edited = (list: RuleList): Rules => {
    const { changed, removed } = editsOf(list, set);
    return decisionsOf(begun.get(list)).merge(changed).deleteAll(removed.keys()).toList();
  };
  return patch(begun, { rules: edited("rules"), departmentRules: edited("departmentRules") });
}

/** Of somebody's copy the edits have left nothing. */
export const hasEmptiedCopy = (set: MapOf<RuleSet>): boolean =>
  set.get("copies").some((copy) => !set.get("rules").some(isOf(copy.get("specialist"))));
