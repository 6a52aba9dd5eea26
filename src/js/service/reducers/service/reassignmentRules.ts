/*
 * Edits the rules for passing cases on, in a working set that also keeps the original rules.
 * Nothing is editable until a first fetch has filled the set; before that, change leaves the null
 * in place. Edits go through edit, which picks the specialists' list or the service's own, and
 * later fetches merge the server's rules with what is still unsaved. Whether a save is running is
 * noted in the configuration part of the service state, not in this set.
 */
import { List, type MapOf } from "immutable";
import type { ServiceUserEntry } from "../../../common/records/services/ServiceRecord";
import type { Reactions } from "../../../common/utils/store/createReducer";
import { mapOf, type Persistent, patch } from "../../../common/utils/store/persistent";
import type { ServiceActions } from "../../actions/ServiceActions";
import type { RuleChange, RuleSubject } from "../../actions/ServiceActions/reassignmentRules";
import {
  copiedTo,
  nameOf,
  positionOf,
  type Rule,
  type RuleFollower,
  type RuleList,
  type RuleSet,
  type Rules,
  toldRules,
  withLatest,
  withoutEdits,
  withRulesOf,
} from "../../utils/reassignmentRules";
import type { ServiceState } from ".";

export type ReassignmentRulesState = {
  /** Null until somebody asks for them. */
  reassignmentRules: MapOf<RuleSet> | null;
};

export const INITIAL_REASSIGNMENT_RULES_STATE: ReassignmentRulesState = { reassignmentRules: null };

type State = MapOf<ServiceState>;

const change = (state: State, changed: (set: MapOf<RuleSet>) => MapOf<RuleSet>): State =>
  state.update("reassignmentRules", (set) => set && changed(set));

/** Without a specialist, the service's own. */
function edit(state: State, specialist: RuleFollower | undefined, edited: (rules: Rules) => Rules): State {
  // The presence of a specialist alone decides which list is edited, so the specialist reactions
  // and the department reactions can share put and remove.
  const list: RuleList = specialist ? "rules" : "departmentRules";
  return change(state, (set) => {
    // The list must be read from begun and not from set, since withRulesOf may have prepared the
    // specialist's rules there first.
    const begun = specialist ? withRulesOf(set, specialist) : set;
    return patch(begun, { [list]: edited(begun.get(list)) });
  });
}

/**
 * A subject that already has a rule gets a new target in its place, so the order of the list holds
 * and no second rule arises. Otherwise a rule is added at the end, from the selected service to
 * the given department. Without a selected service nothing changes.
 */
function put(state: State, { department, specialist, target }: RuleChange): State {
  const service = state.get("selected");
  if (!service) return state;
  return edit(state, specialist, (rules) => {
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

/**
 * The check for a negative position matters, because an immutable List counts negative indexes
 * from the end: delete(-1) would remove the last rule when none was found.
 */
function remove(state: State, { department, specialist }: RuleSubject): State {
  return edit(state, specialist, (rules) => {
    const position = positionOf(rules, department, specialist);
    return position < 0 ? rules : rules.delete(position);
  });
}

const specialistsIn = (state: State): List<Persistent<ServiceUserEntry>> =>
  state.get("selected")?.get("specialists") ?? List();

/** How a service's cases may be passed on. */
export const reassignmentRuleReactions = {
  /** What is edited and not saved yet outlasts it. */
  FetchedReassignmentRules(state, { saved, ...told }) {
    // The order counts: edits of the list just saved are dropped first, so that withLatest does
    // not carry them over as unsaved. On the first fetch set is null, so is shown, and the fetched
    // rules are taken as they are.
    const set = state.get("reassignmentRules");
    const latest = toldRules(told);
    const shown = set && withLatest(saved ? withoutEdits(set, saved) : set, latest, specialistsIn(state));
    return state.set("reassignmentRules", shown ?? latest);
  },

  UpdateReassignmentRule: put,
  RemoveReassignmentRule: remove,
  UpdateDepartmentReassignmentRule: put,
  RemoveDepartmentReassignmentRule: remove,
  ResetReassignmentRule: (state) => change(state, (set) => withoutEdits(set, "rules")),
  ResetServiceReassignmentRule: (state) => change(state, (set) => withoutEdits(set, "departmentRules")),

  CopyReassignmentRules: (state, { specialistId }) =>
    change(state, (set) => {
      // The set is first passed through withRulesOf once for each specialist, and only then are
      // the rules of the chosen one picked out. The list is then rebuilt from the service's
      // specialists: with three of them and two picked rules, copiedTo is called three times with
      // the same two.
      const specialists = specialistsIn(state);
      const begun = specialists.reduce(withRulesOf, set);
      const copied = begun.get("rules").filter((rule) => rule.get("specialist")?.get("id") === specialistId);
      return patch(begun, { rules: specialists.flatMap((one) => copiedTo(one, copied)) });
    }),
  /** The server has dropped them already, whatever else is edited. */
  DroppedReassignmentRules: (state, specialistId) =>
    change(state, (set) => {
      // The specialist's rules go from the edited list and from the original one alike, so the
      // removal does not stand as an edit, while unsaved changes for others remain.
      const others = (rules: Rules): Rules =>
        rules.filter((rule) => rule.get("specialist")?.get("id") !== specialistId);
      return patch(set, { rules: others(set.get("rules")), originRules: others(set.get("originRules")) });
    }),

  // noteSaving is a const declared further down. That works because these functions run only after
  // the module has been evaluated; calling it directly while the object is built would fail.
  SavingReassignmentRules: (state) => noteSaving(state, true),
  CancelSavingReassignmentRules: (state) => noteSaving(state, false),
  SavedReassignmentRules: (state) => noteSaving(state, false),
} satisfies Reactions<State, typeof ServiceActions>;

const noteSaving = (state: State, saving: boolean): State =>
  state.update("configuration", (configuration) => patch(configuration, { saving }));
