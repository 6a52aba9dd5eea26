/*
 * Asks the server for a group's figures and puts them into the store. A fetching handler first
 * dispatches its own plain action, then sends its request, and passes the answer on in a Fetched
 * action. The period and the filters are read from statisticsParams in the state, so a new choice
 * must be stored before a fetch starts. FetchCcgData sets off the dashboard and the referral
 * figures together, and both of those handlers are made by fetching. A result of undefined ends
 * the path without a Fetched action.
 */
import type { Dayjs } from "dayjs";
import { attempt, notCompleted, quietly } from "../../../common/actions/attempt";
import { latestAnswer } from "../../../common/actions/latestAnswer";
import { behind } from "../../../common/actions/whileBusy";
import type { Id } from "../../../common/records/people/UserRecord";
import type { RequestFields } from "../../../common/utils/server/formEncode";
import { http } from "../../../common/utils/server/http";
import { mustBeConfirmed, Refusal } from "../../../common/utils/server/mustSucceed";
import { type DeferredAction, type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import { SHOWN_DATE } from "../../../common/utils/times/dates";
import { last30Days } from "../../../common/utils/times/periods";
import type { StatisticsParams } from "../../reducers/ccg";
import { ccgAddress, ccgState, ownCcg, ownCcgAddress } from "../../utils/managedCcg";
import { CcgActions } from ".";

type Context = Pick<HandlerContext, "currentState">;

type Figures = {
  /** Of the address. */
  end: string;
  /** Sent beside what was chosen. */
  fields?: RequestFields;
  isOnItsWay: (isLoading: boolean) => DeferredAction<unknown>;
  fetched: (figures: unknown) => DeferredAction<unknown>;
};

/** This group's figures begin on a day of their own. */
const COUNTS_FROM_OWN_DAY = 31;

/**
 * Compared with String(departmentId), so that the number 0 and the text "0" both match.
 */
const ALL_SERVICES = "0";

/**
 * Made once for the module, so that successive calls share it. One made inside the handler would
 * know of no earlier request.
 */
const latestSpecialists = latestAnswer<unknown>();

/** The group's figures. */
export const statisticsHandlers = {
  /** The two lists of figures come side by side, each with its own sign that it is on its way. */
  FetchCcgData({ dispatch }: HandlerContext): void {
    const { FetchCcgDashboard, FetchCcgReferrals, InitDashboardData } = CcgActions.Actions;
    // Neither fetch is awaited, so they run at the same time, and this handler returns before the
    // figures have come.
    dispatch(FetchCcgDashboard());
    dispatch(FetchCcgReferrals());
    dispatch(InitDashboardData());
  },

  InitDashboardData: SimpleAction(),

  UpdateStatisticsParams(context: HandlerContext<Partial<StatisticsParams>>, params: Partial<StatisticsParams>): void {
    // The choice is stored first, because the fetches below read it back from the state; the other
    // way round they would ask with the former one.
    context.dispatchMe(params);
    context.dispatch(CcgActions.Actions.FetchCcgData());
  },

  async FetchCcgHeaderDashboard(context: HandlerContext<Id>): Promise<void> {
    context.dispatchMe(ownCcg(context));
    const header = await quietly(context, () => http.query(`${ownCcgAddress(context)}/cases/dashboard`));
    if (header !== undefined) await context.dispatch(CcgActions.Actions.FetchedCcgDashboardHeader(header));
  },
  FetchedCcgDashboardHeader: SimpleAction<unknown>(),

  FetchCcgDashboard: fetching({
    end: "cases/statistics",
    // CcgActions.Actions is read when the function is called, not while this object is built: the
    // actions it holds are made from these very handlers.
    isOnItsWay: (isLoading): DeferredAction<unknown> => CcgActions.Actions.ToggleLoading(isLoading),
    fetched: (figures): DeferredAction<unknown> => CcgActions.Actions.FetchedCcgDashboard(figures),
  }),
  FetchedCcgDashboard: SimpleAction<unknown>(),
  ToggleLoading: SimpleAction<boolean>(),

  FetchCcgReferrals: fetching({
    end: "referrer/statistics",
    fields: { training: false },
    isOnItsWay: (isLoading): DeferredAction<unknown> => CcgActions.Actions.ToggleReferralLoading(isLoading),
    fetched: (figures): DeferredAction<unknown> => CcgActions.Actions.FetchedCcgReferrals(figures),
  }),
  FetchedCcgReferrals: SimpleAction<unknown>(),
  ToggleReferralLoading: SimpleAction<boolean>(),

  async FetchCcgDashboardForSpecialist(context: HandlerContext<Id>, departmentId: Id): Promise<void> {
    context.dispatchMe(ownCcg(context));
    // The department comes from the argument, not from statisticsParams; just the period is taken
    // from there. A departmentId of 0 is replaced before sending, while 12 goes out as it is.
    const query = { ...periodOf(context), departmentId: String(departmentId) === ALL_SERVICES ? "" : departmentId };
    const figures = await quietly(behind(context), () =>
      latestSpecialists(http.get(`${ownCcgAddress(context)}/cases/statisticsForSpecialists`, query)),
    );
    if (figures !== undefined) await context.dispatch(CcgActions.Actions.FetchedCcgDashboardForSpecialist(figures));
  },
  FetchedCcgDashboardForSpecialist: SimpleAction<unknown>(),

  /** Has the figures worked out anew, which may take a while. */
  async StartRefreshCaseData(context: HandlerContext, ccgId: Id): Promise<void> {
    context.dispatchMe();
    // A Refusal is shown as a calculation still under way; other errors get their text from
    // notCompleted. The address comes from the ccgId passed in, not from the group being managed.
    const answer = await attempt(
      behind(context),
      async () => mustBeConfirmed(await http.post(`${ccgAddress(ccgId)}/startRefreshCaseData`)),
      (error) => (error instanceof Refusal ? "Calculating latest statistic, please wait." : notCompleted(error)),
    );
    if (answer) await context.dispatch(CcgActions.Actions.FetchedDashboardCcg(answer));
  },
  FetchedDashboardCcg: SimpleAction<unknown>(),
};

function fetching({ end, fields, isOnItsWay, fetched }: Figures) {
  // Made once per handler, not per call: requests of one handler share it, while dashboard and
  // referral requests do not touch each other.
  const latest = latestAnswer<unknown>();
  return async (context: HandlerContext<Id>): Promise<void> => {
    context.dispatchMe(ownCcg(context));
    context.dispatch(isOnItsWay(true));
    // The choice is read as the request is made. The fixed fields are spread last, so they would
    // win over a choice of the same name.
    const figures = await quietly(behind(context), () =>
      latest(http.query(`${ownCcgAddress(context)}/${end}`, { ...choiceOf(context), ...fields })),
    );
    // With undefined the Fetched action is left out, but the loading sign below is still taken
    // back.
    if (figures !== undefined) await context.dispatch(fetched(figures));
    context.dispatch(isOnItsWay(false));
  };
}

function periodOf(context: Context): { from: string; to: string } {
  const params = ccgState(context).get("statisticsParams");
  // Number() lets an id of 31 or "31" match. That group's start is kept in ccgStartDate, while the
  // end date has one field for any group.
  const start = params.get(Number(ownCcg(context)) === COUNTS_FROM_OWN_DAY ? "ccgStartDate" : "startDate");
  // A date that was not chosen is null and gives way to the edge of the last 30 days, for the
  // start and the end separately.
  const day = (chosen: Dayjs | null, usual: string): string => chosen?.format(SHOWN_DATE) ?? usual;
  return { from: day(start, last30Days.start), to: day(params.get("endDate"), last30Days.end) };
}

function choiceOf(context: Context) {
  const params = ccgState(context).get("statisticsParams");
  return {
    ...periodOf(context),
    departmentId: params.get("departmentId"),
    practiceToService: params.get("practiceToService"),
  };
}
