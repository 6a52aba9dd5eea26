/*
 * Keeps the specialist's dashboard: fetched cases, filters, the practice search and the three
 * intermediate tabs. Whole answers go through `takeAnswer`, which merges them into the state, and
 * `addUnclaimedCases` relies on it for everything but the list that it extends itself.
 * `removeFrom` and `patchTab` are factories: given a list or a tab, they return the reducer for
 * it, so that the same code serves several actions. Each reaction takes the state and a payload
 * and returns the next state, and none of them fetches anything.
 */
import { List, type MapOf } from "immutable";
import type { CaseListEntry } from "../../../common/records/cases/CaseRecord";
import type { DashboardData, DashboardService } from "../../../common/records/cases/DashboardData";
import type { Id } from "../../../common/records/people/UserRecord";
import { isSameId } from "../../../common/reducers/caseRows";
import { createReducer } from "../../../common/utils/store/createReducer";
import { keepUnchanged } from "../../../common/utils/store/keepUnchanged";
import { mapOf, type Persistent, patch, persist } from "../../../common/utils/store/persistent";
import { withoutNulls } from "../../../common/utils/store/withoutNulls";
import type { SpecialistDashboardActions } from "../../actions/SpecialistDashboardActions";
import {
  type DashboardState,
  INITIAL_DASHBOARD_STATE,
  type IntermediateTab,
  type IntermediateTabState,
} from "./DashboardState";

export type { DashboardState } from "./DashboardState";

type State = MapOf<DashboardState>;
type Cases = List<Persistent<CaseListEntry>>;

/** How many cases of the shared inbox are shown is the user's choice, not the answer's. */
function takeAnswer(state: State, answer: DashboardData): State {
  // Read before the merge, because an answer with `unclaimedCases` replaces that whole map, and
  // `max` with it.
  const max = state.get("unclaimedCases").get("max");
  // Fields that are null in the answer are dropped first, so they can't overwrite what is held.
  const fetched = patch(state, persist(withoutNulls(answer)).toObject() as Partial<DashboardState>);
  return keepUnchanged(state, fetched.setIn(["unclaimedCases", "max"], max));
}

/**
 * `unclaimedCases` is taken out of the answer, so that `takeAnswer` can't replace the loaded list
 * with the new page alone.
 */
function addUnclaimedCases(state: State, { unclaimedCases, ...others }: DashboardData): State {
  const loaded = state.get("unclaimedCases");
  const isLoaded = (id: Id): boolean => loaded.get("items").some((item) => isSameId(item.get("id"), id));
  // Pages can overlap when the inbox changes between two requests. A case that is already loaded
  // keeps its place and its held version.
  const added = (unclaimedCases?.items ?? []).filter(({ id }) => !isLoaded(id));
  const items = loaded.get("items").concat(persist(added));
  // The total comes from the answer; without one the former total stays, which may be null.
  const count = unclaimedCases?.count ?? loaded.get("count");
  // `max` grows to what is now loaded, so a refresh asks for as many. With 5 cases loaded and 5
  // fetched, one of them known, `items.size` and `max` become 9. It has to be set after
  // `takeAnswer`, which puts the former `max` back.
  return takeAnswer(state, others).set("unclaimedCases", mapOf({ items, count, max: items.size }));
}

/** Ahead of the server's next answer. */
const removeFrom =
  (list: "incompleteCases" | "unclaimedCases") =>
  (state: State, id: Id): State => {
    const cases = state.get(list) as MapOf<{ items: Cases; count: number | null }>;
    const [items, count] = [cases.get("items"), cases.get("count")];
    const others = items.filterNot((item) => isSameId(item.get("id"), id));
    // The total falls by the number of rows really removed: 12 with one of 5 rows gone gives 12 -
    // (5 - 4) = 11. An id that isn't in the list changes nothing, and a total of null or 0 stays
    // as it is. Patching `cases` keeps its other fields, such as `max`.
    return patch(state, {
      [list]: patch(cases, { items: others, count: count && count - (items.size - others.size) }),
    });
  };

function serviceOf(department: DashboardService | undefined): Persistent<DashboardService> {
  const specialists = department?.specialists ?? [];
  // Keeps a specialist only at the first position of their id: for ids 3, 7, 3 the last one is
  // found at index 0, not 2, and is dropped.
  const isFirst = ({ id }: { id: Id }, index: number) => specialists.findIndex((one) => one.id === id) === index;
  // Without a department the result still has an empty list of specialists.
  return persist({ ...department, specialists: specialists.filter(isFirst) });
}

/**
 * Fields that aren't given keep their value in the tab. `persist` converts nested arrays, and
 * `toObject` opens only the outer level again for `patch`.
 */
const patchTab =
  (tab: IntermediateTab) =>
  (state: State, fields: Partial<IntermediateTabState>): State =>
    state.update("intermediate", (tabs) => tabs.update(tab, (former) => patch(former, persist(fields).toObject())));

/**
 * Answers and filter changes of a tab share one function, since both only overwrite some of its
 * fields.
 */
const [patchInbox, patchMyCases, patchCompletedCases] = [
  patchTab("inbox"),
  patchTab("myCases"),
  patchTab("completedCases"),
];

/** What waits for the specialist, and how they look at it. */
export const dashboard = createReducer(INITIAL_DASHBOARD_STATE)
  .reactOnlyTo<typeof SpecialistDashboardActions>("SpecialistDashboard", {
    FetchedDashboard: takeAnswer,
    FetchedMoreUnclaimedCases: addUnclaimedCases,
    FetchedMoreIncompleteCases: takeAnswer,
    RemoveCaseFromLocalIncompleteCases: removeFrom("incompleteCases"),
    RemoveCaseFromLocalUmclaimedCases: removeFrom("unclaimedCases"),
    ToggleUnclaimedCasesShowAll: (state, isAll) => state.set("unclaimedCasesShowAll", isAll),
    ChangeSharedFilter: (state, fields) => state.update("sharedFilter", (filter) => patch(filter, fields)),
    // Replaces the whole selection of services; nothing is merged with the former one.
    FetchDashboardFilter: (state, { serviceIds }) =>
      state.setIn(["sharedFilter", "filterServiceIds"], List(serviceIds)),
    FetchedService: (state, { department }) => state.set("selectedService", serviceOf(department)),

    OpenRotaPanel: (state) => state.setIn(["filter", "availabilityCollapsed"], false),
    SwitchCompletedCasesPeriod: (state, period) => state.setIn(["filter", "completedCasesPeriod"], period),
    SwitchAvailabilityRotaPeriod: (state, monday) => state.setIn(["filter", "availabilityWeek"], monday),
    SwitchBookingType: (state, type) => state.setIn(["filter", "bookingType"], type),

    // Only the search changes here; the cases found before stay until the next answer.
    UpdateHistoricalCasesSearchField: (state, fields) =>
      state.update("historicalCases", (cases) => cases.update("filter", (filter) => patch(filter, fields))),
    // The new page takes the place of the former one instead of being appended, and the search
    // stays.
    FetchedHistoricalCases: (state, { items, count }) =>
      state.update("historicalCases", (cases) => patch(cases, { items: persist(items), count })),

    ConfirmNoRole: (state) => state.set("showSpecialistNoRole", false),
    SwitchShowPracticeSearchModal: (state, isShown) => state.set("showPracticeSearchModal", isShown),
    UpdatePracticeSearchKeyword: (state, keyword) => state.set("practiceSearchKeyword", keyword),
    FetchedPracticeList: (state, { items }) => state.set("practiceList", persist(items)),
    SelectPractice: (state, practice) => state.set("selectedPractice", practice),

    ChangeIntermediateData: (state, fields) => state.update("intermediate", (tabs) => patch(tabs, fields)),
    // The tab is known only from the action, so its patcher is made on the spot.
    DashboardBusyStatus: (state, { tab, busy }) => patchTab(tab)(state, { busy }),
    // The inbox's answer also marks the intermediate dashboard as loaded; answers for the other
    // two tabs leave that flag alone.
    FetchedInboxCases: (state, fields) => patchInbox(state, fields).setIn(["intermediate", "loaded"], true),
    UpdateInboxFilter: patchInbox,
    UpdateInboxFilterWithoutRefresh: patchInbox,
    FetchedMyCases: patchMyCases,
    UpdateMyCasesFilter: patchMyCases,
    UpdateMyCasesFilterWithoutRefresh: patchMyCases,
    FetchedCompletedCases: patchCompletedCases,
    UpdateCompletedCasesFilter: patchCompletedCases,
    UpdateCompletedCasesFilterWithoutRefresh: patchCompletedCases,
  })
  .build();
