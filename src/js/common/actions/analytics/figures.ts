import type { AnalyticsCasePage } from "../../records/figures/AnalyticsCases";
import type { CaseStatisticsRow, StatusCasePage } from "../../records/figures/CaseStatistics";
import type { AnalyticsFilter, AnalyticsState } from "../../reducers/analytics";
import { http } from "../../utils/server/http";
import { path } from "../../utils/server/path";
import type { DeferredAction, HandlerContext } from "../../utils/store/buildActions";
import type { Holding } from "../../utils/store/holding";
import { plain } from "../../utils/store/persistent";
import { toIsoDate } from "../../utils/times/dates";
import { askedPeriod } from "../../utils/times/reportingPeriod";
import { LoadActions } from "../LoadActions";
import { loader } from "../loader";
import { tellOutdated } from "../tellOutdated";

type Context = Pick<HandlerContext, "currentState" | "dispatch">;

/** Null without an answer: the former one was about something else. */
type Show<Answer> = (answer: Answer | null) => DeferredAction<unknown>;

type Look = Pick<AnalyticsState<unknown, unknown>, "wholePeriod" | "analyticsParams" | "cases" | "caseParams">;

export type FigureSource = {
  /** Of the organisation that the page works for, once it knows it. */
  ownAddress: (context: Context) => string | undefined;
  lookOf: (context: Context) => Holding<Look>;
  /** Whose cases are counted, as the server's addresses and fields have it. */
  people: "specialists" | "doctors";
  idsField: "specialistIds" | "doctorIds";
};

type Overview = {
  address: (context: Context) => string;
  /** What it is narrowed to beside days and people. */
  narrowedBy: (filter: AnalyticsFilter) => Partial<AnalyticsFilter>;
};

type Fetched<Result, Referrals> = {
  analytics: Show<Result>;
  statistics: Show<CaseStatisticsRow[]>;
  statusCases: (page: StatusCasePage) => DeferredAction<unknown>;
  analyticsCases: Show<AnalyticsCasePage>;
  referrerStatistics: Show<Referrals>;
};

type StatusCaseQuery = Pick<StatusCasePage, "doctorId" | "filter"> & { offset?: number };

/** What a manager has chosen to look at, once the page knows whom it works for. */
export function choiceOf({ ownAddress, lookOf, idsField }: FigureSource, context: Context) {
  const own = ownAddress(context);
  if (!own) return undefined;
  const look = lookOf(context);
  const params = look.get("analyticsParams");
  const { start: from, end: to } = askedPeriod(look);
  const filter = plain<AnalyticsFilter>(params.get("filter"));
  // Always in one order: a loader knows the same question by its text.
  const ids = params.get("selectedDoctors").toArray().sort();
  return { own, days: { from, to }, filter, training: filter.training, ids, people: { [idsField]: ids } };
}

/** For a figure's loader. By the time of the answer the page may work for another organisation. */
export function showing<Answer extends object>(context: Context, { ownAddress }: FigureSource, show: Show<Answer>) {
  const own = ownAddress(context);
  return {
    async show(answer: Partial<Answer>, _query: unknown, error?: unknown): Promise<void> {
      if (own === ownAddress(context)) await context.dispatch(show(error ? null : (answer as Answer)));
    },
    onOutdated: tellOutdated(context),
  };
}

/** The figures that services and practices have alike, each about what is chosen when it is asked for. */
export function figuresOf<Result extends object, Referrals extends object>(
  source: FigureSource,
  overview: Overview,
  fetched: Fetched<Result, Referrals>,
) {
  const { lookOf, people } = source;
  const loadOverview = loader("analytics");
  const loadStatistics = loader("statistics");
  const loadStatusCases = loader("statusCases");
  const loadCases = loader("analyticsCases");
  const loadReferrers = loader("referrerStatistics");

  /**
   * Those behind one of the counts; without an offset the page that is shown. A refresh takes nothing from another count
   * that has been chosen meanwhile.
   */
  async function listCounted(context: Context, asked: StatusCaseQuery, isRefresh = false): Promise<void> {
    const { doctorId, filter, offset } = asked;
    const choice = choiceOf(source, context);
    if (!choice) return;
    const { own, days, training } = choice;
    const shown = lookOf(context).get("caseParams");
    const page = { offset: offset ?? shown.get("offset"), max: shown.get("max") };
    const isStillChosen = (): boolean => JSON.stringify(choiceOf(source, context)) === JSON.stringify(choice);
    await loadStatusCases(
      context,
      { own, ...days, training, doctorId, filter, ...page },
      {
        request({ own, from, to, doctorId, filter, ...fields }) {
          const cases = path`/${people}/${doctorId ?? "null"}/cases/${inPath(from)}/${inPath(to)}/${filter}`;
          return http.get<StatusCasePage>(own + cases, fields);
        },
        async show(answer, { offset, max }) {
          // The count stays marked when its cases can't be listed.
          const list = { items: [], count: 0, ...answer, doctorId, filter, offset, max };
          if (isStillChosen()) await context.dispatch(fetched.statusCases(list));
        },
        onOutdated: tellOutdated(context),
        isStillShown: isRefresh ? () => true : undefined,
      },
    );
  }

  return {
    async analytics(context: HandlerContext): Promise<void> {
      const choice = choiceOf(source, context);
      if (!choice) return;
      const { days, filter, people } = choice;
      const [from, to] = [toIsoDate(days.from), toIsoDate(days.to)];
      context.dispatchMe();
      await loadOverview(
        context,
        { address: overview.address(context), ...overview.narrowedBy(filter), from, to, ...people },
        {
          request: ({ address, ...fields }) => http.query<Result>(address, fields),
          ...showing(context, source, fetched.analytics),
        },
      );
    },

    /** Everybody's cases, by how far they are. The list behind one of the counts stays open, and follows them. */
    async statistics(context: HandlerContext): Promise<void> {
      const choice = choiceOf(source, context);
      if (!choice) return;
      const { own, days, training } = choice;
      context.dispatchMe();
      await loadStatistics(
        context,
        { own, ...days, training },
        {
          request: ({ own, ...fields }) => http.get<CaseStatisticsRow[]>(`${own}/cases/statistics`, fields),
          ...showing(context, source, fetched.statistics),
        },
      );
      const open = lookOf(context).get("cases");
      if (open) await listCounted(context, { doctorId: open.get("doctorId"), filter: open.get("filter") }, true);
    },

    async statusCases(context: HandlerContext<StatusCaseQuery>, asked: StatusCaseQuery): Promise<void> {
      context.dispatchMe(asked);
      // Another choice closes the list. When the same one is opened again, it is waited for like any other.
      if (!lookOf(context).get("cases")) context.dispatch(LoadActions.Actions.ForgetLoad("statusCases"));
      await listCounted(context, asked);
    },

    /** The table of cases; without an offset the page that is shown. */
    async cases(context: HandlerContext<number>, asked: number | undefined): Promise<void> {
      const choice = choiceOf(source, context);
      if (!choice) return;
      const { own, days, filter, people } = choice;
      const params = lookOf(context).get("analyticsParams");
      const offset = asked ?? params.get("offset");
      context.dispatchMe(offset);
      await loadCases(
        context,
        { own, ...filter, ...days, offset, max: params.get("max"), ...people },
        {
          request: ({ own, ...fields }) => http.query<AnalyticsCasePage>(`${own}/cases`, fields),
          ...showing(context, source, fetched.analyticsCases),
        },
      );
    },

    async referrers(context: HandlerContext): Promise<void> {
      const choice = choiceOf(source, context);
      if (!choice) return;
      const { own, days, training, people } = choice;
      context.dispatchMe();
      await loadReferrers(
        context,
        { own, ...days, training, ...people },
        {
          request: ({ own, ...fields }) => http.query<Referrals>(`${own}/referrer/statistics`, fields),
          ...showing(context, source, fetched.referrerStatistics),
        },
      );
    },
  };
}

const inPath = (day: string): string => day.replaceAll("/", "-");
