import { claimMainView } from "../../common/actions/placeOnScreen";
import { refuseView, tellLostRight } from "../../common/actions/refuseView";
import { UIActions } from "../../common/actions/UIActions";
import { UserActions } from "../../common/actions/UserActions";
import type { ServiceRecord } from "../../common/records/services/ServiceRecord";
import type { View } from "../../common/reducers/ui";
import type { HandlerContext } from "../../common/utils/store/buildActions";
import type { Persistent } from "../../common/utils/store/persistent";
import { dateAndMinute } from "../../common/utils/times/workingTime";
import type { ServicePageState } from "../store";
import { selectedService } from "../utils/managedService";
import { firstViewFor, maySee, SERVICE_VIEWS, type ServiceViewName } from "../utils/serviceViews";
import { ServiceActions } from "./ServiceActions";

type Context = Pick<HandlerContext, "currentState" | "dispatch">;
type MovingContext = Context & Pick<HandlerContext, "updateHistory">;

const shownView = ({ currentState }: Context): View | null => currentState().get("ui").get("view");

export function enterView({ dispatch, updateHistory }: MovingContext, view: ServiceViewName): void {
  claimMainView();
  dispatch(UIActions.Actions.SetCurrentView(view));
  updateHistory(SERVICE_VIEWS[view].address);
}

/** What a view shows beside the service, and fetches when it opens. */
const OWN_PARTS: Partial<Record<View, (context: Context) => Promise<unknown>>> = {
  async files({ dispatch }) {
    const { ImageActions } = await import("../../common/actions/ImageActions");
    await dispatch(ServiceActions.Actions.FetchClinicians());
    await dispatch(ImageActions.Actions.FetchImages(0));
  },
  forms: ({ dispatch }) => dispatch(UserActions.Actions.FetchUserPermissions()),
  configuration: ({ dispatch }) => dispatch(ServiceActions.Actions.FetchServiceCcgs()),
  async ers({ currentState, dispatch }) {
    const { FetchErsConsultation, FetchFailedErsConsultation } = ServiceActions.Actions;
    const lists = currentState<ServicePageState>().get("service").get("ersConsultations");
    await dispatch(FetchErsConsultation({ offset: lists.get("unsubmitted").get("offset"), submitted: false }));
    // The outbox counts them without their filter.
    if (lists.get("failed").get("items").size > 0) await dispatch(FetchFailedErsConsultation());
  },
};

/** All that the open view is made of, if the user may see it. Without one, the service decides which opens. */
export async function loadShownView(context: Context): Promise<boolean> {
  const view = shownView(context);
  await context.dispatch(ServiceActions.Actions.FetchService());
  const service = selectedService(context);
  // Somebody may have gone on to another view.
  const isOpen = Boolean(view && view === shownView(context) && service && maySee(service, view));
  if (view && isOpen) await OWN_PARTS[view]?.(context);
  return isOpen;
}

/** What a view shows of the service beside its record: it is asked for again with that. */
const PARTS_OF_SERVICE: Partial<Record<View, (context: Context) => unknown>> = {
  analytics: ({ dispatch }) => dispatch(ServiceActions.Actions.FetchServiceAnalyticsBasedOnTab()),
  roster({ currentState, dispatch }) {
    const chosen = currentState<ServicePageState>().get("service").get("rosterParams").get("selectedDate");
    dispatch(ServiceActions.Actions.UpdateRosterParams({ selectedDate: chosen ?? dateAndMinute().date }));
  },
  outcomes: ({ dispatch }) => dispatch(ServiceActions.Actions.FetchOutcomes()),
  async inbox(context) {
    const { FetchServiceInboxCaseCount, FetchServiceInboxCases, SetServiceInboxSpecialists } = ServiceActions.Actions;
    const service = selectedService(context);
    const first = service?.get("canReport") ? "shared" : service?.get("canBookErs") && "ers";
    const listType = context.currentState<ServicePageState>().get("service").get("openInboxList") ?? first;
    context.dispatch(SetServiceInboxSpecialists());
    if (!listType) return;
    // In this order: of the list that is open, no other count is wanted.
    const listed = context.dispatch(FetchServiceInboxCases({ listType }));
    await Promise.all([listed, context.dispatch(FetchServiceInboxCaseCount())]);
  },
};

/** The record that is now replaced, and what was written under it. */
type Former = { service: ReturnType<typeof selectedService>; texts: string };

/** The service's record has come: the open view follows it, or the first one opens that its rights allow. */
export function followService(context: MovingContext, former?: Former): void {
  const service = selectedService(context);
  const view = shownView(context);
  if (!service) return;
  if (!view) openFirstView(context, service);
  else if (maySee(service, view)) PARTS_OF_SERVICE[view]?.(context);
  else if (former?.service && maySee(former.service, view)) {
    tellLostRight(context, "service", former.texts);
    openFirstView(context, service);
  } else refuseView(context, "service", "Your service permissions do not allow you to view this page.");
}

function openFirstView(context: MovingContext, service: Persistent<ServiceRecord>): void {
  const view = firstViewFor(service);
  if (view) enterView(context, view);
  if (!view) refuseView(context, "service", "You do not have any service permission.");
  else if (view === "roster") followService(context);
  else void loadShownView(context);
}
