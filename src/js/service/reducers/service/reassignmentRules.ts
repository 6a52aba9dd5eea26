import type { List, MapOf } from "immutable";
import type { ServiceUserEntry } from "../../../common/records/services/ServiceRecord";
import type { Reactions } from "../../../common/utils/store/createReducer";
import { mapOf, type Persistent, patch, persist } from "../../../common/utils/store/persistent";
import type { ServiceActions } from "../../actions/ServiceActions";
import type { RuleChange, RuleSubject } from "../../actions/ServiceActions/reassignmentRules";
import {
  isUnsaved,
  ORIGINS,
  positionOf,
  type Rule,
  type RuleList,
  type RuleSet,
  type Rules,
} from "../../utils/reassignmentRules";
import type { ServiceState } from ".";

export type ReassignmentRulesState = {
  /** Null until somebody asks for them. */
  reassignmentRules: MapOf<RuleSet> | null;
};

export const INITIAL_REASSIGNMENT_RULES_STATE: ReassignmentRulesState = { reassignmentRules: null };

type State = MapOf<ServiceState>;

const edit = (state: State, list: RuleList, change: (rules: Rules) => Rules): State =>
  state.update("reassignmentRules", (set) => set && patch(set, { [list]: change(set.get(list)) }));

const discard = (state: State, list: RuleList): State =>
  state.update("reassignmentRules", (set) => set && patch(set, { [list]: set.get(ORIGINS[list]) }));

const nameOf = (specialist: NonNullable<RuleSubject["specialist"]>) =>
  mapOf({ id: specialist.get("id"), name: specialist.get("name") });

function put(state: State, list: RuleList, { department, specialist, target }: RuleChange): State {
  const service = state.get("selected");
  if (!service) return state;
  return edit(state, list, (rules) => {
    const position = positionOf(rules, department, specialist);
    if (position >= 0) return rules.update(position, (rule) => rule && patch(rule, { target }));
    const rule = mapOf({
      department: mapOf({ id: service.get("id") }),
      specialist: specialist && nameOf(specialist),
      targetDepartment: department,
      target,
    });
    return rules.push(rule as Persistent<Rule>);
  });
}

function remove(state: State, list: RuleList, { department, specialist }: RuleSubject): State {
  return edit(state, list, (rules) => {
    const position = positionOf(rules, department, specialist);
    return position < 0 ? rules : rules.delete(position);
  });
}

/** How a service's cases may be passed on. */
export const reassignmentRuleReactions = {
  /** A list with edits that the server doesn't have yet keeps them. */
  FetchedReassignmentRules(state, { targets = [], rules = [], departmentRules = [], saved }) {
    const set = state.get("reassignmentRules");
    const told = { rules: persist<Rule[]>(rules), departmentRules: persist<Rule[]>(departmentRules) };
    const shown = (list: RuleList): Rules =>
      set && list !== saved && isUnsaved(list, set) ? set.get(list) : told[list];
    return state.set(
      "reassignmentRules",
      mapOf<RuleSet>({
        targets: persist(targets),
        rules: shown("rules"),
        departmentRules: shown("departmentRules"),
        originRules: told.rules,
        originDepartmentRules: told.departmentRules,
      }),
    );
  },

  UpdateReassignmentRule: (state, change) => put(state, "rules", change),
  RemoveReassignmentRule: (state, subject) => remove(state, "rules", subject),
  UpdateDepartmentReassignmentRule: (state, change) => put(state, "departmentRules", change),
  RemoveDepartmentReassignmentRule: (state, subject) => remove(state, "departmentRules", subject),
  ResetReassignmentRule: (state) => discard(state, "rules"),
  ResetServiceReassignmentRule: (state) => discard(state, "departmentRules"),

  CopyReassignmentRules(state, { specialistId }) {
    const specialists = state.get("selected")?.get("specialists") as List<Persistent<ServiceUserEntry>> | undefined;
    return edit(state, "rules", (rules) => {
      const copied = rules.filter((rule) => rule.get("specialist")?.get("id") === specialistId);
      return specialists
        ? specialists.flatMap((one) => copied.map((rule) => rule.set("specialist", nameOf(one))))
        : rules;
    });
  },
  /** The server has dropped them already, whatever else is edited. */
  DroppedReassignmentRules: (state, specialistId) =>
    edit(state, "rules", (rules) => rules.filter((rule) => rule.get("specialist")?.get("id") !== specialistId)),

  SavingReassignmentRules: (state) => noteSaving(state, true),
  CancelSavingReassignmentRules: (state) => noteSaving(state, false),
  SavedReassignmentRules: (state) => noteSaving(state, false),
} satisfies Reactions<State, typeof ServiceActions>;

const noteSaving = (state: State, saving: boolean): State =>
  state.update("configuration", (configuration) => patch(configuration, { saving }));
