/*
 * Opens the working hours of one specialist for editing and saves them. Opening fetches the rule
 * and shows it only if it is still wanted when it arrives. Saving fetches the rule again and
 * merges the edit with it, so that the request starts from what the server holds now.
 */
import { attempt } from "../../../common/actions/attempt";
import { overLatest } from "../../../common/actions/overLatest";
import { claimMainView, placeOnScreen } from "../../../common/actions/placeOnScreen";
import type { Id } from "../../../common/records/people/UserRecord";
import type { AvailabilityRule, RuleServiceEntry } from "../../../common/records/services/AvailabilityRule";
import { http } from "../../../common/utils/server/http";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import { persist, plain } from "../../../common/utils/store/persistent";
import { serviceState } from "../../utils/managedService";
import { change } from "../change";
import { ServiceActions } from ".";

type NamedSpecialist = { id: Id; fullname: string };

/** With whose it is. */
export type OpenedRule = AvailabilityRule & { specialist: NamedSpecialist };

type RuleChange = { ruleServices: RuleServiceEntry[]; specialistId: Id };

const claimDialog = placeOnScreen();

const fetchRule = (specialistId: Id) => http.get<AvailabilityRule>("/specialist/getAvailabilityRule", { specialistId });

/** When one specialist works, and when they are away. */
export const availabilityHandlers = {
  async ConfigureSpecialistRoster(
    context: HandlerContext<NamedSpecialist>,
    specialist: NamedSpecialist,
  ): Promise<void> {
    // Both are taken before the request, so that they can tell afterwards whether something else
    // was opened meanwhile. If Ann's rule arrives after Ben's was asked for, it is dropped.
    const [isLatest, isInView] = [claimDialog(), claimMainView.join()];
    context.dispatchMe(specialist);
    const rule = await attempt(context, () => fetchRule(specialist.id));
    if (!rule || !isLatest() || !isInView()) return;
    // The specialist is added from the argument, so that the opened rule tells whose it is.
    context.dispatch(ServiceActions.Actions.FetchedAvailabilityRule({ ...rule, specialist }));
  },

  FetchedAvailabilityRule: SimpleAction<OpenedRule>(),
  CancelConfigureSpecialistRoster: SimpleAction(),

  async SaveSpecialistRosterSettings(context: HandlerContext<RuleChange>, rule: RuleChange): Promise<void> {
    context.dispatchMe(rule);
    const { CancelConfigureSpecialistRoster, FetchService } = ServiceActions.Actions;
    const { specialistId } = rule;
    // Three versions meet here: the rule as fetched now, as it was when opened, and as edited. The
    // fetched and edited ones are made persistent to match the stored one.
    const merged = await overLatest(context, {
      fetch: async () => persist((await fetchRule(specialistId)).ruleServices),
      stored: serviceState(context).get("specialistRosterConfiguration")?.get("ruleServices"),
      edited: persist(rule.ruleServices),
      labels: { rule: "", dayWorkingHours: "Working hours" },
    });
    // Without a merged result nothing is sent and the dialog is not cancelled.
    if (!merged) return;
    const ruleServices = plain<RuleServiceEntry[]>(merged);
    await change(context, () => http.postJson("/specialist/updateAvailabilityRule", { ruleServices, specialistId }), [
      CancelConfigureSpecialistRoster(),
      FetchService(),
    ]);
  },
};
