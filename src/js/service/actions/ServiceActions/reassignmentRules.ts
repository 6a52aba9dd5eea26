/*
 * Loads, edits, saves and resets the rules that say where a service's cases may be passed on. A
 * fetch finds the managed service, puts the server's answer into the store and then marks the
 * rules as saved. Edits are plain store actions, and the saves get nothing but the context, so an
 * edit has to be dispatched before the save that should carry it. The service's own list has a
 * separate save, which can be put behind a question. A reset to the defaults happens on the
 * server, after which the rules are fetched again.
 */
import type { Map as ImmutableMap } from "immutable";
import { NOT_COMPLETED } from "../../../common/actions/attempt";
import { confirmed } from "../../../common/actions/confirmed";
import { loader } from "../../../common/actions/loader";
import { UIActions } from "../../../common/actions/UIActions";
import { whileBusy } from "../../../common/actions/whileBusy";
import type { Id } from "../../../common/records/people/UserRecord";
import type { ReassignmentRuleSet, ReassignmentTarget } from "../../../common/records/services/ReassignmentRules";
import type { ReassignmentRule } from "../../../common/records/services/ServiceTarget";
import { http } from "../../../common/utils/server/http";
import { path } from "../../../common/utils/server/path";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import type { Persistent } from "../../../common/utils/store/persistent";
import { type Department, departmentAddress, managedService } from "../../utils/managedService";
import type { RuleFollower, RuleList } from "../../utils/reassignmentRules";
import { announceSaved } from "../announceSaved";
import { changeTree, isSavedFirst } from "../saveConfiguration";
import { saveRules, saveRulesSoon } from "../saveReassignmentRules";
import { ServiceActions } from ".";

/** Where cases may go, and whose rule it is: without a specialist, the service's. */
export type RuleSubject = {
  department: Persistent<ReassignmentTarget>;
  specialist?: RuleFollower;
};

export type RuleChange = RuleSubject & Pick<ReassignmentRule, "target">;

/** `saved`: the list that the server has just taken. */
type Told = Partial<ReassignmentRuleSet> & { saved?: RuleList };

/** How many specialists have rules of their own, and how many don't. */
type RuleCounts = { ifDefaultCount: ImmutableMap<boolean, number> };

type Copied = { specialistId: Id };

/**
 * The name is the key under which the state of this load is kept.
 */
const loadRules = loader("reassignmentRules");

/** Which services a case may be passed on to, by default and by each specialist. */
export const reassignmentRuleHandlers = {
  async FetchReassignmentRules(context: HandlerContext<Department>): Promise<void> {
    const department = managedDepartment(context);
    // Without a managed service nothing is dispatched and no request goes out.
    if (!department) return;
    context.dispatchMe(department);
    await loadRules(context, department, {
      request: () => http.get<ReassignmentRuleSet>(`${departmentAddress(department)}/reassignments`),
      // Edits outlast an answer that does not come.
      show: (answer, _department, error) =>
        !error && context.dispatch(ServiceActions.Actions.FetchedReassignmentRules(answer)),
      onOutdated: () => context.dispatch(UIActions.Actions.ShowAlert(NOT_COMPLETED)),
    });
  },

  async FetchedReassignmentRules({ dispatch, dispatchMe }: HandlerContext<Told>, told: Told): Promise<void> {
    // The rules go into the store before they are marked as saved, so the mark applies to what the
    // server told and not to the list before it.
    dispatchMe(told);
    await dispatch(ServiceActions.Actions.SavedReassignmentRules());
  },

  UpdateReassignmentRule: SimpleAction<RuleChange>(),
  RemoveReassignmentRule: SimpleAction<RuleSubject>(),
  UpdateDepartmentReassignmentRule: SimpleAction<RuleChange>(),
  RemoveDepartmentReassignmentRule: SimpleAction<RuleSubject>(),
  ResetReassignmentRule: SimpleAction(),
  ResetServiceReassignmentRule: SimpleAction(),

  async SaveReassignmentRules(context: HandlerContext): Promise<void> {
    await saveRulesSoon(context);
  },

  async SaveReassignmentRuleNow(context: HandlerContext): Promise<void> {
    // The dispatch is returned to `whileBusy`, which can thus wait for the end of the save and not
    // just for its start.
    await whileBusy(context, () => context.dispatch(ServiceActions.Actions.SaveReassignmentRules()));
  },

  async SaveServiceReassignmentRuleNow(context: HandlerContext<RuleCounts>, counts: RuleCounts): Promise<void> {
    context.dispatchMe(counts);
    // A count that is missing under `false` reads as 0. With 3 under `false` the question speaks
    // of 3 users.
    const count = counts.ifDefaultCount.get(false, 0);
    const message = `This new set of rules will affect ${count} ${count > 1 ? "users" : "user"} in this service. The changes will not apply to users with a custom ruleset.  `;
    const isAgreed = await confirmed(context, { message, okLabel: "Update rules", cancelLabel: "Cancel" });
    // A refusal ends here: nothing is sent, and nothing in this handler takes the edits back.
    if (isAgreed) await context.dispatch(ServiceActions.Actions.SaveServiceReassignmentRules());
  },

  async SaveServiceReassignmentRules(context: HandlerContext): Promise<void> {
    await saveRules(context, "departmentRules");
  },

  SavingReassignmentRules: SimpleAction(),
  CancelSavingReassignmentRules: SimpleAction(),
  SavedReassignmentRules: SimpleAction(),

  /** All specialists get the rules of this one. */
  async CopyReassignmentRules(context: HandlerContext<Copied>, copied: Copied): Promise<void> {
    const { SaveReassignmentRules, SavingReassignmentRules } = ServiceActions.Actions;
    context.dispatch(SavingReassignmentRules());
    // The copy has to be in the store before the save below is dispatched, because that save is
    // not told whose rules were copied.
    context.dispatchMe(copied);
    await context.dispatch(SaveReassignmentRules());
  },

  /** From now on the service's rules hold for the specialist. */
  async ResetToDefaultRules(context: HandlerContext<Department>, specialistId: Id): Promise<void> {
    const { DroppedReassignmentRules, FetchReassignmentRules } = ServiceActions.Actions;
    const department = managedDepartment(context);
    // Without a department the pending edits are not even looked at. If they can't be saved, the
    // reset is given up, since the fetch at the end would put the server's rules in place of them.
    if (!department || !(await isSavedFirst(context))) return;
    context.dispatchMe(department);
    const address = departmentAddress(department) + path`/resetToDefaultRules/${specialistId}`;
    // `onDone` drops the specialist's own rules from the store as part of the change, before the
    // full set is read again.
    const isReset = await changeTree(context, () => http.post(address), undefined, {
      onDone: () => context.dispatch(DroppedReassignmentRules(specialistId)),
    });
    // A reset that failed leaves the shown rules alone and announces nothing.
    if (!isReset) return;
    // Awaited, so that the message comes after the attempt to read the rules again.
    await context.dispatch(FetchReassignmentRules());
    await announceSaved();
  },

  DroppedReassignmentRules: SimpleAction<Id>(),
};

/**
 * The managed service under the names that the department addresses use: its `serviceId` 31
 * becomes `departmentId` 31. Undefined is passed on when no service is managed, and callers must
 * stop then.
 */
function managedDepartment(context: HandlerContext<Department>): Department | undefined {
  const ids = managedService(context);
  return ids && { hospitalId: ids.hospitalId, departmentId: ids.serviceId };
}
