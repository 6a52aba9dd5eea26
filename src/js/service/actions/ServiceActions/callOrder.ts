import { attempt } from "../../../common/actions/attempt";
import type { Id } from "../../../common/records/people/UserRecord";
import { http } from "../../../common/utils/server/http";
import { path } from "../../../common/utils/server/path";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import { ownServiceAddress } from "../../utils/managedService";
import { chosenCallOrder, shownCallOrder, shownDay } from "../chosenCallOrder";
import { ServiceActions } from ".";

/** Nobody gives the duty up. Without a day it is today's. */
export type FirstOnCall = { roleId: Id; userId: Id | null; day: string | null };

/** Days are "DD/MM/YYYY". */
type SpecialistOrder = {
  specialistIds: Id[];
  /** As it was when its change began; without it, as the page shows it. */
  stored?: Id[];
  /** From when on it holds, when that is not the day on the screen. */
  selectedDate?: string;
  /** Goes on once it is saved, and fetches the service. */
  callback?: () => unknown;
};

/** Who is called before whom. A change that fails may have been made: the service is fetched anew in any case. */
export const callOrderHandlers = {
  async UpdateServiceFirstOnCall(context: HandlerContext<FirstOnCall>, change: FirstOnCall): Promise<void> {
    const { roleId, userId, day } = change;
    context.dispatchMe(change);
    await attempt(context, () =>
      http.post(ownServiceAddress(context) + path`/roles/${roleId}/firstOnCall`, { userId, day }),
    );
    await context.dispatch(ServiceActions.Actions.FetchService());
  },

  ConfigureSpecialistOrdering: SimpleAction(),
  UpdateSpecialistOrdering: SimpleAction<{ specialistId: Id; newPosition: number }>(),
  CancelConfigureSpecialistOrdering: SimpleAction(),

  async SaveSpecialistOrdering(context: HandlerContext<SpecialistOrder>, order: SpecialistOrder): Promise<void> {
    const { CancelConfigureSpecialistOrdering, FetchService } = ServiceActions.Actions;
    const { specialistIds, selectedDate = shownDay(context), callback } = order;
    const stored = order.stored ?? shownCallOrder(context);
    context.dispatchMe(order);
    const chosen = await chosenCallOrder(context, { stored, edited: specialistIds, day: selectedDate });
    const address = `${ownServiceAddress(context)}/rosters/ordering`;
    const save = () => attempt(context, () => http.postJson(address, { specialistIds, selectedDate }));
    const isSaved = chosen === "own" && (await save()) !== undefined;
    await (isSaved && callback ? callback() : context.dispatch(FetchService()));
    if (isSaved || chosen === "theirs") await context.dispatch(CancelConfigureSpecialistOrdering());
  },
};
