/*
 * Loads, filters and changes the cases of the three tabs, with one set of handler factories that
 * actionsOf ties to each tab's own actions. A search or a tick is first written into the tab's
 * state, and the fetch then reads its filter from there, so the update has to be dispatched before
 * the fetch. Every load passes through load(), which stores the rows and repeats itself when an
 * answer brings new choices. Saving a consultation writes the change into the rows on show and
 * then fetches both the tab in use and its counterpart.
 */
import { changesTo } from "../../../common/actions/changesTo";
import { loader } from "../../../common/actions/loader";
import { behind, type Waiter } from "../../../common/actions/whileBusy";
import type { CasePerson } from "../../../common/records/cases/CaseRecord";
import type {
  IntermediateCaseEntry,
  IntermediateTabAnswer,
  IntermediateTabFilter,
} from "../../../common/records/cases/IntermediateCases";
import type { Id } from "../../../common/records/people/UserRecord";
import { isSameId } from "../../../common/reducers/caseRows";
import { http } from "../../../common/utils/server/http";
import { inTurn } from "../../../common/utils/server/inTurn";
import { path } from "../../../common/utils/server/path";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import { plain } from "../../../common/utils/store/persistent";
import { toShownDate } from "../../../common/utils/times/dates";
import type { IntermediateState, IntermediateTab, IntermediateTabState } from "../../reducers/dashboard/DashboardState";
import { SpecialistDashboardActions } from ".";
import { getFilter, offeredUnder, optionsOf, outcomeOptionsOf, selectedOutcomesOf } from "./intermediateFilter";
import { dashboardOf } from "./requests";

type Fields = Partial<IntermediateTabState>;
/**
 * The part of a handler's context that loading needs, so that load() takes a handler's own context
 * as well as the one that behind() returns.
 */
type Context = Waiter & Pick<HandlerContext, "currentState">;

type TabToLoad = { inboxData?: boolean; myCases?: boolean; completedCases?: boolean; noBusy?: boolean };

/** The one that is not given stays as it is. */
export type ConsultationChange = { id: Id; updateTab?: "inbox" } & (
  | {
      /** "YYYY-MM-DD", or empty for none. */
      dateAppointment: string;
      /**
       * Typed as undefined so that a change can't carry both fields; writeIntoRows tells the two
       * kinds apart by this.
       */
      assigneeId?: undefined;
    }
  /** Empty for nobody. */
  | { assigneeId: Id; dateAppointment?: undefined }
);

/** The tabs of a service that sees the cases of others first. */
export const intermediateTabHandlers = {
  async FetchIntermediateServiceData(context: HandlerContext<TabToLoad>, options: TabToLoad): Promise<void> {
    const { DashboardBusyStatus } = SpecialistDashboardActions.Actions;
    // Without intermediate services nothing is dispatched or requested, not even the busy state.
    if (!dashboardOf(context).get("selectedService")?.get("intermediateServices")?.size) return;
    // One tab is loaded per call: inboxData wins over myCases, and without either it is the
    // completed cases.
    const tab = options.inboxData ? "inbox" : options.myCases ? "myCases" : "completedCases";
    context.dispatchMe(options);
    if (!options.noBusy) context.dispatch(DashboardBusyStatus({ tab, busy: true }));
    await load(behind(context), tab, requestAsPart);
    // Has to follow the load, because the options are rebuilt from the lists that the load has
    // just put into the state.
    context.dispatch(actionsOf(tab).refreshParams());
    context.dispatch(DashboardBusyStatus({ tab, busy: false }));
  },

  async UpdateConsultation(context: HandlerContext<ConsultationChange>, change: ConsultationChange): Promise<void> {
    const { FetchIntermediateServiceData } = SpecialistDashboardActions.Actions;
    // What remains in fields is the request body, with only the one value that was changed.
    const { id, updateTab, ...fields } = change;
    const tab = updateTab ?? "myCases";
    const { fetch, refreshParams, updateOnly } = actionsOf(tab);
    context.dispatchMe(change);
    const save = () => http.post(path`/specialistDashboard/updateConsultation/${id}`, fields);
    const answer = await changesTo(fetch).attemptChange(context, () => afterFormerChange(save));
    // Undefined means that the save failed. Leaving here keeps the rows as they were, so no
    // unsaved value is shown.
    if (answer === undefined) return;
    writeIntoRows(context, change);
    // Refreshes the counterpart without waiting for it: a change made in the inbox reloads
    // myCases, any other reloads the inbox.
    context.dispatch(FetchIntermediateServiceData({ [updateTab ? "myCases" : "inboxData"]: true, noBusy: true }));
    // An empty assigneeId, for nobody, takes the other branch, as there is no one to add to the
    // ticks.
    if (fields.assigneeId) {
      // The ticks are read after the save, so those changed in the meantime count. updateOnly also
      // fetches, which is why this branch has no fetch of its own.
      const selectedSpecialistIds = withAssignee(tabOf(context, tab).selectedSpecialistIds, fields.assigneeId);
      await context.dispatch(updateOnly({ selectedSpecialistIds, updateAssignee: true }));
    } else {
      await context.dispatch(fetch());
      if (tab === "inbox") context.dispatch(refreshParams());
    }
  },

  ChangeIntermediateData: SimpleAction<Partial<Pick<IntermediateState, "activeKey" | "loaded">>>(),
  DashboardBusyStatus: SimpleAction<{ tab: IntermediateTab; busy: boolean }>(),

  FetchInboxCases: fetching("inbox"),
  FetchedInboxCases: SimpleAction<Fields>(),
  RefreshInboxParams: refreshingParams("inbox"),
  UpdateInboxData: updating("inbox"),
  UpdateInboxDataWithoutRefresh: updatingOnly("inbox"),
  UpdateInboxFilter: SimpleAction<Fields>(),
  UpdateInboxFilterWithoutRefresh: SimpleAction<Fields>(),

  FetchMyCases: fetching("myCases"),
  FetchedMyCases: SimpleAction<Fields>(),
  RefreshMyCasesParams: refreshingParams("myCases"),
  UpdateMyCasesData: updating("myCases"),
  UpdateMyCasesDataWithoutRefresh: updatingOnly("myCases"),
  UpdateMyCasesFilter: SimpleAction<Fields>(),
  UpdateMyCasesFilterWithoutRefresh: SimpleAction<Fields>(),

  FetchCompletedCases: fetching("completedCases"),
  FetchedCompletedCases: SimpleAction<Fields>(),
  RefreshCompletedCasesParams: refreshingParams("completedCases"),
  UpdateCompletedCasesData: updating("completedCases"),
  UpdateCompletedCasesDataWithoutRefresh: updatingOnly("completedCases"),
  UpdateCompletedCasesFilter: SimpleAction<Fields>(),
  UpdateCompletedCasesFilterWithoutRefresh: SimpleAction<Fields>(),
};

/** The tabs do the same, each under names of its own. */
function actionsOf(tab: IntermediateTab) {
  // Looked up on each call and not once at the top: index.ts builds these actions from the
  // handlers in this module, so they don't exist yet while the module is being evaluated.
  const { Actions } = SpecialistDashboardActions;
  const actions = {
    inbox: {
      fetch: Actions.FetchInboxCases,
      fetched: Actions.FetchedInboxCases,
      refreshParams: Actions.RefreshInboxParams,
      updateOnly: Actions.UpdateInboxDataWithoutRefresh,
      updateFilter: Actions.UpdateInboxFilter,
      updateFilterOnly: Actions.UpdateInboxFilterWithoutRefresh,
    },
    myCases: {
      fetch: Actions.FetchMyCases,
      fetched: Actions.FetchedMyCases,
      refreshParams: Actions.RefreshMyCasesParams,
      updateOnly: Actions.UpdateMyCasesDataWithoutRefresh,
      updateFilter: Actions.UpdateMyCasesFilter,
      updateFilterOnly: Actions.UpdateMyCasesFilterWithoutRefresh,
    },
    completedCases: {
      fetch: Actions.FetchCompletedCases,
      fetched: Actions.FetchedCompletedCases,
      refreshParams: Actions.RefreshCompletedCasesParams,
      updateOnly: Actions.UpdateCompletedCasesDataWithoutRefresh,
      updateFilter: Actions.UpdateCompletedCasesFilter,
      updateFilterOnly: Actions.UpdateCompletedCasesFilterWithoutRefresh,
    },
  };
  return actions[tab];
}

/**
 * Reads the state anew on each call, so a result kept in a variable doesn't follow later
 * dispatches.
 */
const tabOf = (context: Context, tab: IntermediateTab): IntermediateTabState =>
  plain<IntermediateTabState>(dashboardOf(context).get("intermediate").get(tab));

/** The page that the tab's filter describes. */
function fetching(tab: IntermediateTab) {
  return async (context: HandlerContext): Promise<void> => {
    context.dispatchMe();
    await load(context, tab, requestAlone);
  };
}

function refreshingParams(tab: IntermediateTab) {
  return (context: HandlerContext): void => {
    context.dispatchMe();
    const shown = tabOf(context, tab);
    // False for the other tabs, and spreading false adds nothing, so outcome fields reach the
    // completed cases only.
    const outcomes = tab === "completedCases" && outcomeOptionsOf(shown);
    context.dispatch(actionsOf(tab).fetched({ ...optionsOf(shown), ...outcomes }));
  };
}

/** Another search begins on its first page, and with everything ticked that it finds. */
function updating(tab: IntermediateTab) {
  return async (context: HandlerContext<Fields>, changes: Fields): Promise<void> => {
    const { fetch, refreshParams, updateFilter } = actionsOf(tab);
    context.dispatchMe(changes);
    const everything = {
      offset: 0,
      selectedSpecialistIds: null,
      selectedPathwayIds: null,
      ...(tab === "completedCases" && { selectedOutcomeIds: null }),
    };
    // A non-zero offset is mere paging and keeps the ticks. Without one, or with 0, the resets are
    // spread last and so override ticks given in the changes: { searchKey: "Bell" } goes to offset
    // 0 with null ticks.
    context.dispatch(updateFilter({ ...changes, ...(!changes.offset && everything) }));
    await context.dispatch(fetch());
    context.dispatch(refreshParams());
  };
}

type QuietChanges = Fields & {
  /** The page stays. */
  updateAssignee?: boolean;
};

function updatingOnly(tab: IntermediateTab) {
  return async (context: HandlerContext<QuietChanges>, changes: QuietChanges): Promise<void> => {
    const { fetch, updateFilterOnly } = actionsOf(tab);
    const { updateAssignee, ...fields } = changes;
    context.dispatchMe(changes);
    // Unless the page is to stay, a change without an offset goes back to 0, as other ticks make
    // another list. With updateAssignee this is false and the stored offset is left alone.
    const page = !updateAssignee && { offset: fields.offset ?? 0 };
    context.dispatch(updateFilterOnly({ ...fields, ...page }));
    await context.dispatch(fetch());
  };
}

type Request = (tab: IntermediateTab, filter: IntermediateTabFilter) => Promise<IntermediateTabAnswer>;

/**
 * One loader per tab, shared by both ways of requesting it, so that a combined load and a single
 * one report under the same name.
 */
const loadCases = {
  inbox: loader("intermediate.inbox"),
  myCases: loader("intermediate.myCases"),
  completedCases: loader("intermediate.completedCases"),
};

async function load(context: Context, tab: IntermediateTab, request: Request): Promise<void> {
  // Taken before the request goes out. The answer is later compared with these options and ticks,
  // not with whatever the tab holds by then.
  const shown = tabOf(context, tab);
  const filter = getFilter(shown, context.currentState().get("user").get("currentManagingServiceId"));
  const { selectedSpecialistIds, selectedPathwayIds } = filter;
  const selectedOutcomeIds = selectedOutcomesOf(shown);
  // Set for this tab only, even when null. requestAlone sends that null, while requestAsPart
  // leaves the field out.
  if (tab === "completedCases") filter.selectedOutcomeIds = selectedOutcomeIds;
  await loadCases[tab](
    context,
    { ...filter, max: shown.max },
    {
      // max is handed to the loader along with the filter but is taken out again before the
      // request.
      request: ({ max, ...fields }) => request(tab, fields),
      async show({ items, count, ...options }, { offset }) {
        const { fetched, refreshParams } = actionsOf(tab);
        const ticks = { selectedSpecialistIds, selectedPathwayIds, selectedOutcomeIds };
        const { fields, hasMore } = offeredUnder(ticks, shown, options);
        // The offset comes from the loader and can be lower than the one asked for: with 16 cases,
        // asking at 16 ends at 8. Storing it keeps the pager in line with the rows.
        await context.dispatch(fetched({ items, count, ...fields, offset }));
        if (!hasMore) return;
        // New choices were ticked, so the rows just stored were asked for too narrowly. The
        // options must be rebuilt first, since getFilter compares the ticks with them. The
        // repetition ends with an answer that adds no choice.
        context.dispatch(refreshParams());
        await load(context, tab, request);
      },
    },
  );
}

const ADDRESSES: Record<IntermediateTab, string> = {
  inbox: "/api/specialist/inboxCases",
  myCases: "/api/specialist/myCases",
  completedCases: "/api/specialist/completedCases",
};

const requestAlone: Request = (tab, filter) => http.get(ADDRESSES[tab], { filter: JSON.stringify(filter) });

type Parts = Record<`${IntermediateTab}Data`, IntermediateTabAnswer>;

async function requestAsPart(tab: IntermediateTab, filter: IntermediateTabFilter): Promise<IntermediateTabAnswer> {
  const { selectedOutcomeIds, ...others } = filter;
  // Only a choice that the user has made is sent along.
  const part = selectedOutcomeIds ? filter : others;
  // The computed key comes last and replaces one of the nulls: for "inbox" it is inboxFilter, and
  // the answer is then read from inboxData.
  const filters = { inboxFilter: null, myCasesFilter: null, completedCasesFilter: null, [`${tab}Filter`]: part };
  const answer = await http.get<Parts>("/api/specialist/intermediateServiceData", { filter: JSON.stringify(filters) });
  return answer[`${tab}Data`];
}

/** The case that was just assigned stays in sight. */
function withAssignee(selected: Id[] | null | undefined, assigneeId: Id): Id[] | null {
  // Null already includes everyone, so it stays null, and someone who is ticked isn't added twice.
  // Otherwise [1] with assignee 2 becomes [1, 2].
  if (!selected || selected.some((id) => isSameId(id, assigneeId))) return selected ?? null;
  return [...selected, assigneeId];
}

/**
 * One queue for the whole module, so saves of different cases and tabs also wait for each other.
 * It keeps an earlier change from reaching the server after a later one.
 */
const afterFormerChange = inTurn();

/** What is saved is seen, also when the rows can't be fetched anew. */
function writeIntoRows(context: Context, { id, dateAppointment, assigneeId }: ConsultationChange): void {
  const members = dashboardOf(context).get("selectedService")?.get("specialists");
  // The test is for undefined because an empty assigneeId is a change too: it finds no member, and
  // the undefined assignee then overwrites the one in the row. A date is stored as it is shown,
  // "2030-01-31" as "31/01/2030".
  const saved: Partial<IntermediateCaseEntry> =
    assigneeId === undefined
      ? { dateAppointment: toShownDate(dateAppointment) }
      : { assignee: plain<CasePerson>(members?.find((member) => isSameId(member.get("id"), assigneeId))) };
  // The case may be in both lists, so both are written. A tab that has no rows yet is skipped.
  for (const tab of ["inbox", "myCases"] as const) {
    const items = tabOf(context, tab).items?.map((row) => (isSameId(row.id, id) ? { ...row, ...saved } : row));
    if (items) context.dispatch(actionsOf(tab).updateFilterOnly({ items }));
  }
}
