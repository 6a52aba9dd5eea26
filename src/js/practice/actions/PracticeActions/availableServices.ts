import { attempt } from "../../../common/actions/attempt";
import { changesTo } from "../../../common/actions/changesTo";
import { LoadActions } from "../../../common/actions/LoadActions";
import { loader } from "../../../common/actions/loader";
import type { Id } from "../../../common/records/people/UserRecord";
import type { AvailableServices } from "../../../common/records/practices/AvailableServices";
import { http } from "../../../common/utils/server/http";
import { path } from "../../../common/utils/server/path";
import { type DeferredAction, type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import { type Persistent, persist } from "../../../common/utils/store/persistent";
import { ownPracticeAddress } from "../../utils/managedPractice";
import { PracticeActions } from ".";

const loadServices = loader("availableServices");

const { change } = changesTo((): DeferredAction<unknown> => PracticeActions.Actions.FetchAvailableServices());

/** What is closed, and to whom. */
type Closures = { exclusions: Id[]; userIds: Id[] };

/** Which services the practice's clinicians may send cases to. What is saved are those that they may not. */
export const availableServiceHandlers = {
  async FetchAvailableServices(context: HandlerContext): Promise<void> {
    await loadServices(
      context,
      {},
      {
        request: () => requestServices(context),
        show: ({ departments = [], exclusions = [] }) =>
          context.dispatch(PracticeActions.Actions.FetchedAvailableServices({ departments, exclusions })),
      },
    );
  },

  FetchedAvailableServices: SimpleAction<AvailableServices>(),

  /** For whoever is about to change them: as they are by now, or nothing when that can't be told. */
  async RefreshAvailableServices(context: HandlerContext): Promise<Persistent<AvailableServices> | undefined> {
    const services = await attempt(context, () => requestServices(context));
    if (!services) return undefined;
    await context.dispatch(PracticeActions.Actions.FetchedAvailableServices(services));
    return persist(services);
  },

  /** Tells whether it was saved. */
  UpdateAvailableServicesByUser(
    context: HandlerContext,
    { exclusions, userId }: { exclusions: Id[]; userId: Id },
  ): Promise<boolean> {
    context.dispatchMe();
    return save(context, userId, { exclusions });
  },

  /** The same for each of these clinicians. */
  UpdateAvailableServicesByAllUser(context: HandlerContext, changes: Closures): Promise<boolean> {
    context.dispatchMe();
    return save(context, "allUser", changes);
  },

  /** With the services as they are by now; until they are saved, or it is cancelled. */
  async StartConfiguringAvailableServices(context: HandlerContext<AvailableServices>): Promise<void> {
    const services = await attempt(context, () => requestServices(context));
    if (services) context.dispatchMe(services);
  },
  /** Tells whether it was saved. */
  SaveAvailableServices(context: HandlerContext<Closures>, changes: Closures): Promise<boolean> {
    context.dispatchMe(changes);
    return change(context, () => http.postJson(`${ownPracticeAddress(context)}/specialities/exclusions`, changes), [
      PracticeActions.Actions.CancelConfiguringAvailableServices(),
    ]);
  },
  CancelConfiguringAvailableServices: SimpleAction(),
};

function requestServices(context: Pick<HandlerContext, "currentState">): Promise<AvailableServices> {
  return http.get<AvailableServices>(`${ownPracticeAddress(context)}/specialities`);
}

function save(context: HandlerContext, whose: Id, fields: Record<string, Id[]>): Promise<boolean> {
  const address = `${ownPracticeAddress(context)}/services/exclusions`;
  return change(context, () => http.post(address + path`/${whose}`, fields), [
    // What was shown before is wrong now, also when nothing comes in its place.
    LoadActions.Actions.ForgetLoad("availableServices"),
    PracticeActions.Actions.FetchAvailableServices(),
  ]);
}
