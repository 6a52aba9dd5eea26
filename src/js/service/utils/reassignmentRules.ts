import { Set as ImmutableSet, is, type List, type MapOf } from "immutable";
import type { Id } from "../../common/records/people/UserRecord";
import type {
  ReassignmentTarget,
  ServiceReassignmentRule,
  SpecialistReassignmentRule,
} from "../../common/records/services/ReassignmentRules";
import type { Holding } from "../../common/utils/store/holding";
import type { Persistent } from "../../common/utils/store/persistent";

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
};

/** The lists that are edited, and where each one's saved state stands. */
export const ORIGINS = { rules: "originRules", departmentRules: "originDepartmentRules" } as const;

export type RuleList = keyof typeof ORIGINS;

type Known = Holding<{ id: Id }>;

const decidesOn =
  (target: Known, specialist?: Known) =>
  (rule: Persistent<Rule>): boolean =>
    rule.get("targetDepartment").get("id") === target.get("id") &&
    rule.get("specialist")?.get("id") === specialist?.get("id");

/** None if nothing may go to this target. */
export const ruleFor = (rules: Rules, target: Known, specialist?: Known): Persistent<Rule> | undefined =>
  rules.find(decidesOn(target, specialist));

/** Of the same rule; -1 if there is none. */
export const positionOf = (rules: Rules, target: Known, specialist?: Known): number =>
  rules.findIndex(decidesOn(target, specialist));

/** As the server wants to have them. */
export const sentRules = (rules: Rules) =>
  rules.toArray().map((rule) => ({
    departmentId: rule.get("department").get("id"),
    specialistId: rule.get("specialist")?.get("id"),
    targetDepartmentId: rule.get("targetDepartment").get("id"),
    target: rule.get("target"),
  }));

/** What is edited here, beside whatever others have decided by now. */
export function withLatest(list: RuleList, set: MapOf<RuleSet>, latest: Rules): ReturnType<typeof sentRules> {
  const decided = (rules: Rules) =>
    new Map(sentRules(rules).map((rule) => [`${rule.specialistId} ${rule.targetDepartmentId}`, rule]));
  const [edited, origin] = [decided(set.get(list)), decided(set.get(ORIGINS[list]))];
  const isEdited = (key: string): boolean => edited.get(key)?.target !== origin.get(key)?.target;
  const others = [...decided(latest)].filter(([key]) => !isEdited(key));
  return [...others, ...[...edited].filter(([key]) => isEdited(key))].map(([, rule]) => rule);
}

/** Two lists that say the same, in whatever order, are one to everybody. */
export function isUnsaved(list: RuleList, set: MapOf<RuleSet>): boolean {
  const said = (rules: Rules) => ImmutableSet(sentRules(rules).map((rule) => Object.values(rule).join()));
  return !is(said(set.get(list)), said(set.get(ORIGINS[list])));
}
