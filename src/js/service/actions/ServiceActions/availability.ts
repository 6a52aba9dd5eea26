import { attempt } from "../../../common/actions/attempt";
import { claimMainView, placeOnScreen } from "../../../common/actions/placeOnScreen";
import type { Id } from "../../../common/records/people/UserRecord";
import type { AvailabilityRule, RuleServiceEntry } from "../../../common/records/services/AvailabilityRule";
import { http } from "../../../common/utils/server/http";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import { change } from "../change";
import { ServiceActions } from ".";

export type NamedSpecialist = { id: Id; fullname: string };

/** With whose it is. */
export type OpenedRule = AvailabilityRule & { specialist: NamedSpecialist };

type RuleChange = { ruleServices: RuleServiceEntry[]; specialistId: Id };

const claimDialog = placeOnScreen();

/** When one specialist works, and when they are away. */
export const availabilityHandlers = {
  async ConfigureSpecialistRoster(
    context: HandlerContext<NamedSpecialist>,
    specialist: NamedSpecialist,
  ): Promise<void> {
    const [isLatest, isInView] = [claimDialog(), claimMainView.join()];
    context.dispatchMe(specialist);
    const rule = await attempt(context, () =>
      http.get<AvailabilityRule>("/specialist/getAvailabilityRule", { specialistId: specialist.id }),
    );
    if (!rule || !isLatest() || !isInView()) return;
    context.dispatch(ServiceActions.Actions.FetchedAvailabilityRule({ ...rule, specialist }));
  },

  FetchedAvailabilityRule: SimpleAction<OpenedRule>(),
  CancelConfigureSpecialistRoster: SimpleAction(),

  async SaveSpecialistRosterSettings(context: HandlerContext<RuleChange>, rule: RuleChange): Promise<void> {
    context.dispatchMe(rule);
    const { CancelConfigureSpecialistRoster, FetchService } = ServiceActions.Actions;
    await change(context, () => http.postJson("/specialist/updateAvailabilityRule", rule), [
      CancelConfigureSpecialistRoster(),
      FetchService(),
    ]);
  },
};
