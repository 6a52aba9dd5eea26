import { claimMainView } from "../../../common/actions/placeOnScreen";
import type { Id } from "../../../common/records/people/UserRecord";
import { http } from "../../../common/utils/server/http";
import { path } from "../../../common/utils/server/path";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import { ownServiceAddress } from "../../utils/managedService";
import { changeTree, isSavedFirst } from "../saveConfiguration";
import { ServiceActions } from ".";

/** An organisation and one of its services, as far as they are chosen. */
export type IntermediateServiceChoice = { selectedHospital: string | null; selectedService: Id | null; uuid: string };

/** `id`: of the redirect that the outcome has. Without a service it loses that. */
type OutcomeService = { outcomeId: Id; serviceId: Id | null; id?: Id };

/** The services that this one passes cases on to. Unlike other settings they are saved at once. */
export const intermediateServiceHandlers = {
  /** Whichever was pressed: the dialog shows all of them, as they are by now, and they are saved together. */
  async EditIntermediateService(context: HandlerContext<unknown>, pressed: unknown): Promise<void> {
    const isInView = claimMainView.join();
    await context.dispatch(ServiceActions.Actions.FetchService());
    if (isInView()) await context.dispatchMe(pressed);
  },
  CancelEditIntermediateService: SimpleAction(),

  async SaveIntermediateService(
    context: HandlerContext,
    choices: readonly IntermediateServiceChoice[] | null | undefined,
  ): Promise<void> {
    if (!(await isSavedFirst(context))) return;
    context.dispatchMe();
    const serviceIds = (choices ?? []).map(({ selectedService }) => selectedService);
    const address = `${ownServiceAddress(context)}/updateIntermediateService`;
    const isSaved = await changeTree(context, () => http.post(address, { serviceIds }));
    if (isSaved) await context.dispatch(ServiceActions.Actions.CancelEditIntermediateService());
  },

  async SaveIntermediateOutcome(context: HandlerContext, { outcomeId, serviceId, id }: OutcomeService): Promise<void> {
    if (!(await isSavedFirst(context))) return;
    context.dispatchMe();
    const address = ownServiceAddress(context) + path`/outcomes/${outcomeId}/updateIntermediateOutcome`;
    const isSaved = await changeTree(context, () => http.post(address, { serviceId, id }));
    if (isSaved) await context.dispatch(ServiceActions.Actions.CancelEditOutcomeIntermediateService());
  },
};
