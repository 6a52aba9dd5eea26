/*
 * Serves a specialist's dashboard: claimed work, the shared inbox, referral figures, a search of
 * past cases, the details of one service and a list of practices. The handlers keep nothing
 * between requests. They read `state` anew for the signed-in person, filter and sort first, and
 * count before they cut out a page. Cases pass through `collect`, which describes them for that
 * person. Most answers are a part of `DashboardData`, so a field that is absent was not asked for
 * or is not this person's to see.
 */
import type { FastifyInstance } from "fastify";
import type {
  CaseCollection,
  DashboardData,
  DashboardService,
  HistoricalCasesAnswer,
  HistoricalCasesType,
  PracticeListEntry,
  SharedInboxSort,
} from "../../../src/js/common/records/cases/DashboardData";
import { fitsSearch } from "../../../src/js/common/utils/texts/searchText";
import { textList, texts } from "../../fields";
import { pageIn } from "../../paging";
import { describeBooking } from "../../state/calls/bookingEntry";
import { isOver } from "../../state/calls/bookings";
import type { Case } from "../../state/cases/Case";
import { answersFor } from "../../state/cases/caseAccess";
import { listBookings } from "../../state/cases/caseLists";
import { completedCasesOver } from "../../state/cases/completedCases";
import {
  completedBy,
  headlineOf,
  pastCases,
  recentlyClaimed,
  sharedInbox,
  worklist,
} from "../../state/cases/dashboard";
import { membersOf } from "../../state/cases/intermediateCases";
import { describeForSpecialists } from "../../state/cases/specialistRecord";
import { type CountedCase, countedCases } from "../../state/figures/countedCases";
import { referralsTo } from "../../state/figures/referrals";
import { bareNumber } from "../../state/patients/patientLookUp";
import { serviceKey } from "../../state/people/organisations";
import type { Person } from "../../state/people/people";
import { Refusal } from "../../state/Refusal";
import type { State } from "../../state/State";
import { canClaimFirstOnCall } from "../../state/services/firstOnCall";
import { takesCalls } from "../../state/services/onCall";
import { rotaOfWeek } from "../../state/services/rotaRecord";
import { positionOf } from "../../state/services/servicePosition";
import { locate } from "../geocoding";

/**
 * With seven claimed cases the first view gets 2 items and a count of 7. The remaining five come
 * with `dashboardFetchMoreData`, which sends the whole worklist again.
 */
const FIRST_OF_WORKLIST = 2;
const RECENT_REPORTS = 5;

/** What a specialist sees first: the work that waits, and how it goes. */
export function dashboardRoutes(app: FastifyInstance, state: State): void {
  // `count` is passed separately because `shown` may already be cut to a page; callers give the
  // length from before the cut.
  const collect = (person: Person, shown: Case[], count: number): CaseCollection => ({
    items: shown.map((each) => describeForSpecialists(state, person, each)),
    count,
  });

  // A part is sent if its flag is exactly the text "true". Otherwise the spread of `false` adds no
  // field at all.
  app.get("/api/specialist/dashboardData", ({ session: { person }, query }): DashboardData => {
    const { incompleteCases, additionInfo, availabilityWeek, completedCasesPeriod } = texts(
      query,
      ...(["incompleteCases", "additionInfo", "availabilityWeek", "completedCasesPeriod"] as const),
    );
    const claimed = worklist(state, person);
    const bookings = listBookings(state, person, "specialist", true);
    // Used twice below: the items leave out bookings that are over, while the dates are taken from
    // the full list. The Set drops repeated days, and "2027-01-05" becomes "2027/01/05".
    const describeAll = (some: typeof bookings) => some.map((each) => describeBooking(state, person, each));
    return {
      ...(incompleteCases === "true" && {
        incompleteCases: collect(person, claimed.slice(0, FIRST_OF_WORKLIST), claimed.length),
      }),
      ...(additionInfo === "true" && {
        headline: headlineOf(state, person),
        completedCases: completedCasesOver(state, person, completedCasesPeriod),
        recentCompletedCases: collect(person, completedBy(state, person).slice(0, RECENT_REPORTS), 0).items,
        rota: rotaOfWeek(state, person, availabilityWeek),
        bookings: {
          items: describeAll(bookings.filter((each) => !isOver(each))),
          dates: [...new Set(describeAll(bookings).map(({ date }) => date.replaceAll("-", "/")))],
        },
        canManageRoster: takesCalls(state, person),
        canClaimFirstOnCall: canClaimFirstOnCall(state, person),
      }),
    };
  });

  app.get("/api/specialist/dashboardShareInbox", ({ session: { person }, query }): DashboardData => {
    const recent = recentlyClaimed(state, person);
    return { ...inboxPage(person, query), recentlyClaimedCases: collect(person, recent, recent.length) };
  });

  app.get("/api/specialist/dashboardFetchMoreData", ({ session: { person }, query }): DashboardData => {
    // Whatever is not exactly "Incomplete" gets a page of the shared inbox.
    if (texts(query, "fromType").fromType !== "Incomplete") return inboxPage(person, query);
    const claimed = worklist(state, person);
    return { incompleteCases: collect(person, claimed, claimed.length) };
  });

  /** Of the service for which the page works, since its first case. */
  app.get("/api/specialist/dashboardReferrals", ({ session: { person, current } }): DashboardData => {
    const service = state.services.withId(Number(current.currentManagingServiceId));
    // Without a service, or for one the person does not answer for, the answer is empty instead of
    // a refusal, so the rest of the dashboard can still be shown.
    if (!service || !answersFor(state, person, { service })) return {};
    const cases = countedCases(state, serviceKey(service));
    // Starting from now gives a valid time when there are no cases. With cases received at 300 and
    // 100 and now at 500, `from` is 100.
    const from = cases.reduce((earliest, { received }) => Math.min(earliest, received), Date.now());
    // Both figures share this `from`, so the personal ones cover the same period even if the
    // person's own first case came later.
    const describe = (some: CountedCase[]) => referralsTo(state, service, { from, to: Infinity }, some, locate);
    return {
      referralsPersonal: describe(cases.filter((each) => each.person?.id === person.id)),
      referralsAll: describe(cases),
    };
  });

  app.post("/api/specialist/historicalCases", ({ session: { person }, body }): HistoricalCasesAnswer => {
    const { keyword, type } = texts(body, "keyword", "type") as { keyword: string; type: HistoricalCasesType };
    const words = keyword.trim();
    // No words fit every case. A case number must match in full: "12" does not find case 123 by
    // its number, though a name or a patient's number may still fit.
    const isMeant = ({ id, patient }: Case) =>
      !words || String(id) === words || fitsSearch(words, patient.fullName) || patient.hasNumber(bareNumber(words));
    const isTheirs = (each: Case) => answersFor(state, person, each.choice);
    const deleted = state.cases.deleted.filter((each) => each.exchange.report && isTheirs(each));
    const only = deleted.find(({ id }) => String(id) === words);
    // Someone who looks up the number of a deleted case in another list gets just that number,
    // without items or a count, which tells it apart from a search that found nothing.
    if (only && type !== "Deleted") return { deleteCaseId: only.id };
    if (type === "Deleted") {
      const found = deleted.filter(isMeant);
      const items = collect(person, pageIn(body)(found), found.length).items;
      return { count: found.length, items: items.map((item) => ({ ...item, caseId: item.id })) };
    }
    // Types other than "AllService" search without the global option. The filter runs before the
    // paging, so `count` covers all the matches.
    const found = pastCases(state, person, { global: type === "AllService" }).filter(isMeant);
    const { items } = collect(person, pageIn(body)(found), found.length);
    // What is still open waits for another service: the time it has left is not the reader's matter.
    return { count: found.length, items: items.map((item) => ({ ...item, respondBeforeDate: undefined })) };
  });

  app.get(
    "/api/admin/hospitals/:hospitalId/departments/:id/dashboard",
    ({ session: { person }, params }): { department: DashboardService } => {
      const { id } = texts(params, "id");
      const service = state.services.withId(Number(id));
      const isTheirs = service && answersFor(state, person, { service });
      // An unknown service and one that is not the person's get the same refusal. After this line
      // TypeScript also knows that `service` is defined.
      if (!isTheirs) throw new Refusal(403, "You do not answer for this service.");
      // Later spreads win: where `positionOf` gives a field that the service has too, its value is
      // sent.
      return { department: { ...service, ...positionOf(state, service), specialists: membersOf(state, { service }) } };
    },
  );

  app.get("/specialist/listPractices", ({ query }): { items: PracticeListEntry[] } => {
    const { keyword } = texts(query, "keyword");
    const practices = state.organisations.practices().filter(({ name }) => fitsSearch(keyword, name));
    return {
      items: practices.map(({ id, name, address, directDialNumber }) => ({ id, name, address, directDialNumber })),
    };
  });

  // Shared by two of the routes above. Without a `sortType` it sorts by "dateCreated", and it
  // descends only for exactly "desc".
  function inboxPage(person: Person, query: unknown): DashboardData {
    const { sortType, orderType } = texts(query, "sortType", "orderType");
    const waiting = sharedInbox(state, person, {
      serviceIds: textList(query, "filterServiceIds"),
      sortType: (sortType || "dateCreated") as SharedInboxSort,
      descending: orderType === "desc",
    });
    return { unclaimedCases: collect(person, pageIn(query)(waiting), waiting.length) };
  }
}
