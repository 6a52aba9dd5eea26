/*
 * Brings the dashboard up to date in parts that load and fail separately. FetchSpecialistAllData
 * turns a plan into one FetchDashboard for each part. FetchDashboard runs the request for the
 * service beside the one for either the data or the shared inbox, under one overlay, and may then
 * turn the screen to the dashboard. Data, inbox and referrals all reach the state through
 * FetchedDashboard. Users whose dashboard is the intermediate one skip data and inbox; for them
 * the service's record can lead on to the intermediate lists.
 */
import { loader, type Repetition } from "../../../common/actions/loader";
import { claimMainView } from "../../../common/actions/placeOnScreen";
import { UIActions } from "../../../common/actions/UIActions";
import { behind, whileBusy } from "../../../common/actions/whileBusy";
import { setBadgeCount } from "../../../common/fcm";
import type { DashboardData, DashboardService } from "../../../common/records/cases/DashboardData";
import type { Id } from "../../../common/records/people/UserRecord";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import { isIntermediate } from "../../utils/isIntermediate";
import { SpecialistDashboardActions } from ".";
import * as requests from "./requests";

/** How one part of the dashboard is brought up to date. */
export type DashboardPartOptions = {
  /** Whatever is shown stays. */
  refreshOnly?: boolean;
  /** The record of the user's service comes along, unless this is false. */
  ifFetchService?: boolean;
  /**
   * Fetches without the overlay.
   */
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
  /**
   * Gets the answer of the data request before it is shown. Neither a request for the shared inbox
   * nor a failed one calls it.
   */
  callback?: (answer: DashboardData) => void;
} & { [Part in (typeof PARTS)[number]]?: boolean | null };

type Context = Pick<HandlerContext, "currentState">;

const hasOtherDashboard = ({ currentState }: Context): boolean => isIntermediate(currentState().get("user"));

/** What the page can't do without comes by itself, as soon as the server can. */
const PERSISTENTLY: Repetition = { statuses: [409, 500], pause: 5000, requests: 20 };

/**
 * Filled on first use and kept for the module's life, so that repeated requests for the same part
 * meet the same loader.
 */
const loaders = new Map<string, ReturnType<typeof loader>>();

/** Each request brings some of the dashboard, and waits or fails on its own: as "dashboard.incompleteCases" ... */
function loadPart(part: string): ReturnType<typeof loader> {
  const load = loaders.get(part) ?? loader(`dashboard.${part}`, { repetition: PERSISTENTLY });
  loaders.set(part, load);
  return load;
}

export const dashboardPartHandlers = {
  // Starts the planned requests and returns without waiting for them, so a caller can't tell from
  // its end that the data has come.
  FetchSpecialistAllData(
    { currentState, dispatch, dispatchMe }: HandlerContext<DashboardPlan | undefined>,
    plan: DashboardPlan = { incompleteCases: {}, unclaimedCases: {}, additionInfo: {} },
  ): void {
    const { FetchDashboard } = SpecialistDashboardActions.Actions;
    const { incompleteCases, unclaimedCases, additionInfo } = plan;
    // Away from the dashboard, the worklist's request also brings the user there. Inbox and
    // figures leave the screen alone unless the plan says otherwise.
    const refreshOnly = currentState().get("ui").get("view") === "dashboard";
    // The order of the spread matters: the plan's options override the defaults, and the part's
    // own name comes last so that no option can switch it off.
    if (incompleteCases) dispatch(FetchDashboard({ refreshOnly, ...incompleteCases, incompleteCases: true }));
    const aside = { refreshOnly: true, ifFetchService: false };
    if (unclaimedCases) dispatch(FetchDashboard({ ...aside, ...unclaimedCases, unclaimedCases: true }));
    // The figures come without the overlay by default, unlike the other two parts.
    if (additionInfo) dispatch(FetchDashboard({ ...aside, noBusy: true, ...additionInfo, additionInfo: true }));
    dispatchMe(plan);
  },

  async FetchDashboard(context: HandlerContext<DashboardFetchOptions>, options: DashboardFetchOptions): Promise<void> {
    const { FetchDashboardData, FetchDashboardService, FetchDashboardShareInboxData } =
      SpecialistDashboardActions.Actions;
    const { dispatch, dispatchMe } = context;
    // The claim is made before anything is requested. If another screen makes its own claim while
    // the answers are on their way, this one is no longer the latest.
    const isLatest = options.refreshOnly ? undefined : claimMainView();
    dispatchMe(options);
    // Both requests run side by side, so neither waits for the other. When the service isn't
    // wanted, `false` takes its place, which Promise.all simply passes through.
    const load = (): Promise<unknown> =>
      Promise.all([
        options.ifFetchService !== false && dispatch(FetchDashboardService(options)),
        dispatch(options.unclaimedCases ? FetchDashboardShareInboxData(options) : FetchDashboardData(options)),
      ]);
    await whileBusy(options.noBusy ? behind(context) : context, load);
    // With refreshOnly there is no claim and the view stays. Otherwise the dashboard appears only
    // if the user hasn't gone elsewhere meanwhile.
    if (isLatest?.()) dispatch(UIActions.Actions.SetCurrentView("dashboard"));
  },

  async FetchDashboardData(
    context: HandlerContext<DashboardFetchOptions>,
    options: DashboardFetchOptions = {},
  ): Promise<void> {
    // False is kept and sent, while null and undefined leave a part out: { headline: false, rota:
    // null } becomes { headline: false }.
    const parts = Object.fromEntries(PARTS.flatMap((part) => (options[part] == null ? [] : [[part, options[part]]])));
    // Leaves before dispatchMe, so the state doesn't hear of a request that is never made.
    if (hasOtherDashboard(context)) return;
    context.dispatchMe(options);
    // Only the figures depend on what is chosen.
    const query = options.additionInfo ? { ...parts, ...requests.filterOf(requests.dashboardOf(context)) } : parts;
    // The names follow the order of PARTS, not that of the options, so rota and headline in either
    // order share the loader "headline,rota". It runs behind the page because FetchDashboard
    // already holds the overlay, which must not return with every repetition.
    await loadPart(Object.keys(parts).join())(behind(context), query, {
      request: async () => {
        // Read inside the request, so that a repetition uses the filter as it is by then.
        const dashboard = requests.dashboardOf(context);
        // The worklist is completed before the callback and `show` get the answer, so both see the
        // same cases.
        const answer = await withWholeWorklist(context, await requests.fetchDashboardData(dashboard, parts));
        options.callback?.(answer);
        return answer;
      },
      show(answer) {
        // Only an answer with a worklist touches the badge; a count of null clears it.
        if (answer.incompleteCases) setBadgeCount(answer.incompleteCases.count ?? 0);
        context.dispatch(SpecialistDashboardActions.Actions.FetchedDashboard(answer));
      },
    });
  },

  async FetchDashboardShareInboxData(
    context: HandlerContext<DashboardFetchOptions>,
    options: DashboardFetchOptions = {},
  ): Promise<void> {
    const shownCount = (): number => requests.dashboardOf(context).get("unclaimedCases").get("max");
    const request = async (): Promise<DashboardData> => {
      // Remembered from before the request, to be compared afterwards. If 5 were asked for and the
      // user has gone on to 7, the answer is dropped and the request made again with 7. This ends
      // once max hasn't grown during a request; a max that has become smaller doesn't cause
      // another.
      const max = shownCount();
      const answer = await requests.fetchDashboardSharedInboxData(requests.dashboardOf(context));
      // The user had more shown meanwhile: this answer would take it away again.
      return shownCount() > max ? request() : answer;
    };
    if (hasOtherDashboard(context)) return;
    context.dispatchMe(options);
    await loadPart("unclaimedCases")(behind(context), requests.sharedFilterOf(requests.dashboardOf(context)), {
      request,
      // If the answer has no inbox, an empty list with a count of null is passed on in its place.
      show: ({ unclaimedCases = { items: [], count: null }, ...others }) =>
        context.dispatch(SpecialistDashboardActions.Actions.FetchedDashboard({ ...others, unclaimedCases })),
    });
  },

  FetchedDashboard: SimpleAction<DashboardData>(),

  // FetchDashboard hands over all its options, but only noBusy is read here. The action itself
  // carries the service's id, which loadService takes from the user's record.
  FetchDashboardService(context: HandlerContext<Id>, options?: { noBusy?: boolean }): Promise<void> {
    return loadService(context, requests.fetchDashboardService, options);
  },

  FetchService(context: HandlerContext<Id>, options?: { noBusy?: boolean }): Promise<void> {
    return loadService(context, requests.fetchService, options);
  },

  FetchedService: SimpleAction<{ department?: DashboardService }>(),

  // The filter is given to the loader as the query, while the request reads the dashboard itself
  // when it goes out.
  async FetchDashboardReferrals(context: HandlerContext): Promise<void> {
    const { FetchedDashboard } = SpecialistDashboardActions.Actions;
    await loadReferrals(context, requests.filterOf(requests.dashboardOf(context)), {
      request: () => requests.fetchDashboardReferrals(requests.dashboardOf(context)),
      show: (answer) => context.dispatch(FetchedDashboard(answer)),
    });
  },
};

/** The answer holds the first cases alone; a worklist that is shown whole stays whole. */
async function withWholeWorklist(context: Context, answer: DashboardData): Promise<DashboardData> {
  // An answer without a worklist counts as 0 of 0, so it passes the check below unchanged and
  // costs no second request.
  const { items, count } = answer.incompleteCases ?? { items: [], count: 0 };
  const shown = requests.dashboardOf(context).get("incompleteCases").get("items").size;
  // With 4 shown, an answer of 2 out of 4 goes on to fetch the rest; with 2 shown it is enough. It
  // is also enough when the count says that there are no more cases than it brought.
  if (shown <= items.length || (count ?? 0) <= items.length) return answer;
  // Only what the second answer holds is replaced; other parts of the first one, such as the
  // headline, are kept.
  return { ...answer, ...(await requests.fetchIncompleteCasesData()) };
}

/**
 * Neither of these is given a repetition, unlike the loaders of loadPart.
 */
const loadReferrals = loader("dashboard.referrals");
const loadRecord = loader("service");

async function loadService(
  context: HandlerContext<Id>,
  request: typeof requests.fetchService,
  { noBusy }: { noBusy?: boolean } = {},
): Promise<void> {
  const { FetchedService, FetchIntermediateServiceData } = SpecialistDashboardActions.Actions;
  const { currentState, dispatch, dispatchMe } = context;
  const user = currentState().get("user");
  const hospitalId = user.get("currentManagingHospitalId");
  const serviceId = user.get("currentManagingServiceId");
  // A user without a current hospital or service has no record to fetch, and no action is
  // announced.
  if (!hospitalId || !serviceId) return;
  dispatchMe(serviceId);
  await loadRecord(
    noBusy ? behind(context) : context,
    { hospitalId, serviceId },
    {
      request,
      show({ department }) {
        if (!department) return;
        dispatch(FetchedService({ department }));
        // Only a department with at least one intermediate service goes on to the lists below.
        if (!department.intermediateServices?.length) return;
        for (const tab of ["inboxData", "myCases", "completedCases"]) {
          // Each list is a request of its own, started without waiting. They inherit noBusy, so a
          // quiet refresh stays quiet to its end.
          dispatch(FetchIntermediateServiceData({ [tab]: true, noBusy }));
        }
      },
    },
  );
}
