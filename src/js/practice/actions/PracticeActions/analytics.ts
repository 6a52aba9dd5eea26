/*
 * Turns the choice of days, clinicians, roles and tab into requests for the practice's figures,
 * and passes the answers on to the Fetched actions. The choices live in the practice's part of the
 * state: a handler first has its argument taken in through dispatchMe, and the fetch that follows
 * reads the state, so the order of the two matters. Several paths meet in
 * FetchPracticeAnalyticsBasedOnTab: a chosen tab, clinicians whom an answer has ticked, and a
 * released report. Addresses and field names come from the tables given to the shared helpers,
 * which make the requests for the figures.
 */
import { choicesOf } from "../../../common/actions/analytics/choices";
import { type FigureSource, figuresOf } from "../../../common/actions/analytics/figures";
import { orderDataset } from "../../../common/actions/analytics/orderDataset";
import { attempt } from "../../../common/actions/attempt";
import type { CaseRecord } from "../../../common/records/cases/CaseRecord";
import type { AnalyticsCasePage } from "../../../common/records/figures/AnalyticsCases";
import type { PracticeAnalyticsResult } from "../../../common/records/figures/AnalyticsResult";
import type { CaseStatisticsRow, StatusCasePage } from "../../../common/records/figures/CaseStatistics";
import type { PracticeReferrerStatistics } from "../../../common/records/figures/ReferrerStatistics";
import type { Id } from "../../../common/records/people/UserRecord";
import type { AnalyticsFilter, AnalyticsTab } from "../../../common/reducers/analytics";
import { http } from "../../../common/utils/server/http";
import { path } from "../../../common/utils/server/path";
import { type DeferredAction, type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import type { Persistent } from "../../../common/utils/store/persistent";
import type { PracticePageState } from "../../store";
import { managedPractice, ownPractice, practiceAddress } from "../../utils/managedPractice";
import { PracticeActions } from ".";

type Case = Persistent<CaseRecord>;

/**
 * Reads the state afresh at each call, so that a call after dispatchMe sees what has changed.
 */
const stateOf = ({ currentState }: Pick<HandlerContext, "currentState">) =>
  currentState<PracticePageState>().get("practice");

const source: FigureSource = {
  // Undefined when there is no managed practice, rather than an address without an id in it.
  ownAddress(context) {
    const practiceId = managedPractice(context);
    return practiceId ? practiceAddress(practiceId) : undefined;
  },
  lookOf: stateOf,
  people: "doctors",
  idsField: "doctorIds",
};

const figures = figuresOf<PracticeAnalyticsResult, PracticeReferrerStatistics>(
  source,
  {
    // The general figures have an address of their own, built from the practice's id, and take
    // just the training choice from the filter.
    address: (context) => path`/api/admin/statistics/practices/${ownPractice(context)}`,
    narrowedBy: ({ training }) => ({ training }),
  },
  {
    // PracticeActions is looked up inside these functions, when an answer arrives, and not while
    // this module loads. It comes from the index of this same folder and may not have been built
    // by then.
    analytics: (answer): DeferredAction<unknown> => PracticeActions.Actions.FetchedPracticeAnalytics(answer),
    statistics: (answer): DeferredAction<unknown> => PracticeActions.Actions.FetchedPracticeStatistics(answer),
    statusCases: (page): DeferredAction<unknown> => PracticeActions.Actions.FetchedDoctorCases(page),
    analyticsCases: (page): DeferredAction<unknown> => PracticeActions.Actions.FetchedPracticeCases(page),
    referrerStatistics: (answer): DeferredAction<unknown> =>
      PracticeActions.Actions.FetchedPracticeReferrerStatistics(answer),
  },
);

/**
 * A new choice fetches again for whichever tab is open.
 */
const { choosing, choosePeriod } = choicesOf(
  (): DeferredAction<unknown> => PracticeActions.Actions.FetchPracticeAnalyticsBasedOnTab(),
  stateOf,
);

/**
 * Works on the same state but with another fetch, so that new days bring new counts even when a
 * different tab is open.
 */
const { choosePeriod: chooseCountedPeriod } = choicesOf(
  (): DeferredAction<unknown> => PracticeActions.Actions.FetchPracticeStatistics(),
  stateOf,
);

/** The practice's figures. */
export const analyticsHandlers = {
  UpdateAnalyticsPeriod: choosePeriod,
  /** The same days, for the counts of cases whichever tab is open. */
  UpdateStatisticsPeriod: chooseCountedPeriod,
  UpdateAnalyticsFilter: choosing<Pick<AnalyticsFilter, "training">>(),
  UpdateCaseAnalyticsFilter: choosing<Partial<AnalyticsFilter> & { offset?: number }>(),
  SelectAnalyticsDoctor: choosing<Id[]>(),
  DeselectAnalyticsDoctor: choosing<Id[]>(),
  SelectAnalyticsRole: choosing<Id | null>(),
  DeselectAnalyticsRole: choosing<Id | null | undefined>(),

  async SelectPracticeAnalyticsTab(context: HandlerContext<AnalyticsTab>, tab: AnalyticsTab): Promise<void> {
    // The tab has to be in the state before the last step, which takes no argument and reads it
    // there.
    context.dispatchMe(tab);
    context.updateHistory(`/analytics/${tab}`);
    await context.dispatch(PracticeActions.Actions.FetchPracticeAnalyticsBasedOnTab());
  },

  async FetchPracticeAnalyticsBasedOnTab(context: HandlerContext<AnalyticsTab>): Promise<void> {
    const { FetchPracticeAnalytics, FetchPracticeAuditTrail, FetchPracticeCases } = PracticeActions.Actions;
    const { FetchPracticeReferrerStatistics, FetchPracticeStatistics } = PracticeActions.Actions;
    const tab = stateOf(context).get("analyticsTab");
    const fetches: Partial<Record<AnalyticsTab, () => DeferredAction<unknown>>> = {
      cases: FetchPracticeStatistics,
      data: FetchPracticeCases,
      referrer: FetchPracticeReferrerStatistics,
      // Wrapped so that it starts at the first page. Called without an offset, as the fetches are
      // below, the trail would ask for the page that is shown.
      audit: () => FetchPracticeAuditTrail(0),
    };
    // A tab without an entry in the table, such as statistics, gets the general figures.
    const fetch = fetches[tab] ?? FetchPracticeAnalytics;
    context.dispatchMe(tab);
    await context.dispatch(fetch());
  },

  FetchPracticeAnalytics: figures.analytics,
  /** Whoever comes ticked with them has not been asked for yet. */
  async FetchedPracticeAnalytics(
    context: HandlerContext<PracticeAnalyticsResult | null>,
    answer: PracticeAnalyticsResult | null,
  ): Promise<void> {
    // The two sets are compared by reference, which relies on the reducer keeping the same set
    // when nobody is added. If 7 and 8 were asked about and the answer ticks 6 as well, the set is
    // a new one and a second fetch covers 6, 7 and 8. Its answer adds nobody, and the round ends.
    // A new set with equal contents each time would keep it fetching without end.
    const chosen = () => stateOf(context).get("analyticsParams").get("selectedDoctors");
    // Has to be read before dispatchMe, or the change that it is compared with would already be in
    // it.
    const asked = chosen();
    context.dispatchMe(answer);
    if (chosen() !== asked) await context.dispatch(PracticeActions.Actions.FetchPracticeAnalyticsBasedOnTab());
  },
  FetchPracticeStatistics: figures.statistics,
  FetchedPracticeStatistics: SimpleAction<CaseStatisticsRow[] | null>(),
  FetchPracticeCases: figures.cases,
  FetchedPracticeCases: SimpleAction<AnalyticsCasePage | null>(),
  FetchPracticeReferrerStatistics: figures.referrers,
  FetchedPracticeReferrerStatistics: SimpleAction<PracticeReferrerStatistics | null>(),

  UpdateDoctorCasesParams: SimpleAction<{ offset: number }>(),
  FetchDoctorCases: figures.statusCases,
  FetchedDoctorCases: SimpleAction<StatusCasePage>(),

  // Both kinds of release go through release(); they differ in the address and in the field that
  // is marked afterwards.
  ReleaseReportToEmis: (context: HandlerContext<{ call: Case }>, call: Case): Promise<void> =>
    release(context, call, path`/consultation/approveEmisReport/${call.get("id")}`, { emisReportApproved: true }),
  ReleaseReportToSystemOne: (context: HandlerContext<{ call: Case }>, call: Case): Promise<void> =>
    release(context, call, path`/consultation/approveSystemReport/${call.get("id")}`, {
      systemOneReportApproved: true,
    }),

  async CreatePracticeCaseAnalyticsReport(
    context: HandlerContext<{ report: boolean }>,
    order: { report: boolean },
  ): Promise<void> {
    context.dispatchMe(order);
    // Goes by the same source as the figures, so that the order is about the same practice and the
    // same choices.
    await orderDataset(context, source, order);
  },
};

/** Lets a report into the GP system. After a refusal, too, the counts say more: a colleague may have been quicker. */
async function release(
  context: HandlerContext<{ call: Case }>,
  call: Case,
  address: string,
  status: Pick<CaseRecord, "emisReportApproved" | "systemOneReportApproved">,
): Promise<void> {
  const { FetchPracticeAnalyticsBasedOnTab, UpdateConsultationsSyncStatus } = PracticeActions.Actions;
  context.dispatchMe({ call });
  // Undefined stands for a release that did not succeed. The mark is then left out, but the fetch
  // at the end still runs.
  const answer = await attempt(context, () => http.post(address));
  // It is not offered again, also when the list can't be fetched anew.
  if (answer !== undefined) context.dispatch(UpdateConsultationsSyncStatus({ id: call.get("id"), ...status }));
  // Comes after the mark on purpose: the other way round, the report would still be offered while
  // the fetch is under way. On the cases tab it reads the counts again.
  await context.dispatch(FetchPracticeAnalyticsBasedOnTab());
}
