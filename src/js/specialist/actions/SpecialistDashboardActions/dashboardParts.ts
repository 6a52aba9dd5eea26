import { reportFailure } from "../../../common/actions/attempt";
import { latestAnswer } from "../../../common/actions/latestAnswer";
import { claimMainView } from "../../../common/actions/placeOnScreen";
import { UIActions } from "../../../common/actions/UIActions";
import { behind, whileBusy } from "../../../common/actions/whileBusy";
import { setBadgeCount } from "../../../common/fcm";
import type { DashboardData, DashboardService } from "../../../common/records/DashboardData";
import type { Id } from "../../../common/records/UserRecord";
import { type HandlerContext, SimpleAction } from "../../../common/utils/buildActions";
import type { DashboardState } from "../../reducers/dashboard/DashboardState";
import { isIntermediate } from "../../utils/isIntermediate";
import { SpecialistDashboardActions } from ".";
import { PAST_CONFLICTS, PERSISTENTLY, repeating } from "./loading";
import * as requests from "./requests";

/** How one part of the dashboard is brought up to date. */
export type DashboardPartOptions = {
  /** Whatever is shown stays. */
  refreshOnly?: boolean;
  /** The record of the user's service comes along, unless this is false. */
  ifFetchService?: boolean;
  noBusy?: boolean;
};

/** The parts to be fetched; an empty map names a part too. */
export type DashboardPlan = {
  incompleteCases?: DashboardPartOptions;
  unclaimedCases?: DashboardPartOptions;
  additionInfo?: DashboardPartOptions;
};

/** What the dashboard's data can be asked for; without any of it the server chooses. */
const PARTS = [
  "partialQuery",
  "headline",
  "incompleteCases",
  "rota",
  "bookings",
  "canManageRoster",
  "canClaimFirstOnCall",
  "recentCompletedCases",
  "additionInfo",
] as const;

export type DashboardFetchOptions = DashboardPartOptions & {
  /** The shared inbox, instead of the data. */
  unclaimedCases?: boolean;
  callback?: (answer: DashboardData) => void;
} & { [Part in (typeof PARTS)[number]]?: boolean | null };

type Context = Pick<HandlerContext, "currentState">;

const hasOtherDashboard = ({ currentState }: Context): boolean => isIntermediate(currentState().get("user"));

const latestInbox = latestAnswer<DashboardData>();
const latestData = new Map<string, typeof latestInbox>();

export const dashboardPartHandlers = {
  FetchSpecialistAllData(
    { currentState, dispatch, dispatchMe }: HandlerContext<DashboardPlan | undefined>,
    plan: DashboardPlan = { incompleteCases: {}, unclaimedCases: {}, additionInfo: {} },
  ): void {
    const { FetchDashboard } = SpecialistDashboardActions.Actions;
    const { incompleteCases, unclaimedCases, additionInfo } = plan;
    const refreshOnly = currentState().get("ui").get("view") === "dashboard";
    if (incompleteCases) dispatch(FetchDashboard({ refreshOnly, ...incompleteCases, incompleteCases: true }));
    const aside = { refreshOnly: true, ifFetchService: false };
    if (unclaimedCases) dispatch(FetchDashboard({ ...aside, ...unclaimedCases, unclaimedCases: true }));
    if (additionInfo) dispatch(FetchDashboard({ ...aside, noBusy: true, ...additionInfo, additionInfo: true }));
    dispatchMe(plan);
  },

  async FetchDashboard(context: HandlerContext<DashboardFetchOptions>, options: DashboardFetchOptions): Promise<void> {
    const { FetchDashboardData, FetchDashboardService, FetchDashboardShareInboxData } =
      SpecialistDashboardActions.Actions;
    const { dispatch, dispatchMe } = context;
    const isLatest = options.refreshOnly ? undefined : claimMainView();
    dispatchMe(options);
    const load = (): Promise<unknown> =>
      Promise.all([
        options.ifFetchService !== false && dispatch(FetchDashboardService(options)),
        dispatch(options.unclaimedCases ? FetchDashboardShareInboxData(options) : FetchDashboardData(options)),
      ]);
    await whileBusy(options.noBusy ? behind(context) : context, load);
    if (isLatest?.()) dispatch(UIActions.Actions.SetCurrentView("dashboard"));
  },

  FetchDashboardData(
    context: HandlerContext<DashboardFetchOptions>,
    options: DashboardFetchOptions = {},
  ): Promise<void> {
    const { FetchDashboardDataFailed, FetchedDashboard } = SpecialistDashboardActions.Actions;
    const parts = Object.fromEntries(PARTS.flatMap((part) => (options[part] == null ? [] : [[part, options[part]]])));
    const place = Object.keys(parts).join();
    const latest = latestData.get(place) ?? latestAnswer<DashboardData>();
    latestData.set(place, latest);
    return repeating(async () => {
      if (hasOtherDashboard(context)) return;
      context.dispatchMe(options);
      const dashboard = requests.dashboardOf(context);
      const request = requests.fetchDashboardData(dashboard, parts);
      const answer = await latest(request.then((data) => withWholeWorklist(context, data))).catch((error) => {
        if (options.additionInfo) context.dispatch(FetchDashboardDataFailed(dashboard.get("filter")));
        throw error;
      });
      if (answer) {
        if (answer.incompleteCases) setBadgeCount(answer.incompleteCases.count ?? 0);
        context.dispatch(FetchedDashboard(answer));
      }
      options.callback?.(await request);
    }, PERSISTENTLY);
  },

  /** With the choices that it was asked under. */
  FetchDashboardDataFailed: SimpleAction<DashboardState["filter"]>(),

  FetchDashboardShareInboxData(
    context: HandlerContext<DashboardFetchOptions>,
    options: DashboardFetchOptions = {},
  ): Promise<void> {
    const { FetchDashboardShareInboxData, FetchedDashboard } = SpecialistDashboardActions.Actions;
    const shownCount = (): number => requests.dashboardOf(context).get("unclaimedCases").get("max");
    return repeating(async () => {
      if (hasOtherDashboard(context)) return;
      context.dispatchMe(options);
      const max = shownCount();
      const answer = await latestInbox(requests.fetchDashboardSharedInboxData(requests.dashboardOf(context)));
      if (!answer) return;
      // The user had more shown meanwhile: this answer would take it away again.
      if (shownCount() > max) return context.dispatch(FetchDashboardShareInboxData(options));
      context.dispatch(FetchedDashboard(answer));
      options.callback?.(answer);
    }, PERSISTENTLY);
  },

  FetchedDashboard: SimpleAction<DashboardData>(),

  FetchDashboardService(context: HandlerContext<Id>, options?: { noBusy?: boolean }): Promise<void> {
    return loadService(context, requests.fetchDashboardService, options);
  },

  FetchService(context: HandlerContext<Id>, options?: { noBusy?: boolean }): Promise<void> {
    return loadService(context, requests.fetchService, options);
  },

  FetchedService: SimpleAction<{ department?: DashboardService }>(),

  FetchDashboardReferrals(context: HandlerContext): Promise<void> {
    const { FetchedDashboard } = SpecialistDashboardActions.Actions;
    const load = async (): Promise<void> => {
      const answer = await requests.fetchDashboardReferrals(requests.dashboardOf(context));
      context.dispatch(FetchedDashboard(answer));
    };
    return whileBusy(context, () => repeating(load, PAST_CONFLICTS));
  },
};

/** The answer holds the first cases alone; a worklist that is shown whole stays whole. */
async function withWholeWorklist(context: Context, answer: DashboardData): Promise<DashboardData> {
  const { items, count } = answer.incompleteCases ?? { items: [], count: 0 };
  const shown = requests.dashboardOf(context).get("incompleteCases").get("items").size;
  if (shown <= items.length || (count ?? 0) <= items.length) return answer;
  return { ...answer, ...(await requests.fetchIncompleteCasesData()) };
}

async function loadService(
  context: HandlerContext<Id>,
  request: typeof requests.fetchService,
  { noBusy }: { noBusy?: boolean } = {},
): Promise<void> {
  const { ChangeIntermediateData, FetchedService, FetchIntermediateServiceData } = SpecialistDashboardActions.Actions;
  const { currentState, dispatch, dispatchMe } = context;
  const user = currentState().get("user");
  const hospitalId = user.get("currentManagingHospitalId");
  const serviceId = user.get("currentManagingServiceId");
  if (!hospitalId || !serviceId) return;
  const load = async (): Promise<void> => {
    dispatchMe(serviceId);
    const answer = await request({ hospitalId, serviceId });
    dispatch(FetchedService(answer));
    if (!answer.department?.intermediateServices?.length) return;
    for (const tab of ["inboxData", "myCases", "completedCases"]) {
      dispatch(FetchIntermediateServiceData({ [tab]: true, noBusy }));
    }
  };
  try {
    await whileBusy(noBusy ? behind(context) : context, load);
  } catch (error) {
    reportFailure(error);
    dispatch(ChangeIntermediateData({ hasFailed: true }));
  }
}
