import type { MapOf } from "immutable";
import type { InboxListFilter, InboxListType, ServiceInboxEntry } from "../../../common/records/cases/ServiceInbox";
import type { Id } from "../../../common/records/people/UserRecord";
import type { Reactions } from "../../../common/utils/store/createReducer";
import { type Persistent, patch, persist } from "../../../common/utils/store/persistent";
import type { ServiceActions } from "../../actions/ServiceActions";
import type { ServiceState } from ".";

type InboxListState = {
  /** Days and selections that are null are worked out when the list is asked for. */
  filter: InboxListFilter;
  cases: ServiceInboxEntry[];
  /** How many there are on all pages; null until the server has told it. */
  count: number | null;
  /** Those that the list can be narrowed to. */
  pathways: { id: Id; name: string }[];
};

export type InboxList = Persistent<InboxListState>;

export type InboxState = {
  serviceInbox: Persistent<Record<InboxListType, InboxListState>>;
  /** The list that was looked at last; null for the first one. */
  openInboxList: InboxListType | null;
};

function listOf(listType: InboxListType, filter: Partial<InboxListFilter> = {}): InboxListState {
  return {
    filter: {
      listType,
      offset: 0,
      max: 10,
      sortBy: "dateCreated",
      from: null,
      to: null,
      types: ["DEVEDUDE", "EMAIL", "PatientQuestionnaire", "CALL", "VIDEO", "ERS"],
      selectedPathwayIds: null,
      submissionStart: null,
      submissionEnd: null,
      ...filter,
    },
    cases: [],
    count: null,
    pathways: [],
  };
}

export const INITIAL_INBOX_STATE: InboxState = {
  serviceInbox: persist({
    shared: listOf("shared"),
    worklist: listOf("worklist", { selectedSpecialistIds: null }),
    ers: listOf("ers", {
      types: ["DEVEDUDE", "PatientQuestionnaire", "CALL", "VIDEO", "ERS"],
      selectedSpecialistIds: null,
      ersStatuses: ["Queued", "Submitted", "Failed"],
    }),
    completed: listOf("completed"),
  }),
  openInboxList: null,
};

const updateList = (
  state: MapOf<ServiceState>,
  listType: InboxListType,
  change: (list: InboxList) => InboxList,
): MapOf<ServiceState> => state.update("serviceInbox", (inbox) => inbox.update(listType, change));

export const inboxReactions = {
  ShowSharedInbox: (state) => state.set("openInboxList", null),
  FetchServiceInboxCases: (state, { listType }) => state.set("openInboxList", listType),

  /** Whoever has left the service can't be ticked any more. */
  SetServiceInboxSpecialists(state) {
    const ids = state
      .get("selected")
      ?.get("specialists")
      ?.map((specialist) => specialist.get("id"));
    return updateList(state, "worklist", (list) =>
      list.update("filter", (filter) => {
        const remaining = filter.get("selectedSpecialistIds")?.filter((id) => ids?.includes(id));
        return filter.set("selectedSpecialistIds", remaining?.size ? remaining : null);
      }),
    );
  },

  UpdateServiceInboxFilter: (state, { listType, ...changes }) =>
    updateList(state, listType, (list) =>
      list.update("filter", (filter) => patch(filter, persist(changes).toObject())),
    ),

  FetchedServiceInboxCases: (state, { listType, offset, cases, count, pathways }) =>
    updateList(state, listType, (list) =>
      patch(list, {
        filter: list.get("filter").set("offset", offset),
        cases: persist(cases ?? []),
        count: count ?? null,
        // The filter stays open while a list could not be fetched.
        pathways: pathways ? persist(pathways) : list.get("pathways"),
      }),
    ),

  /** Of some lists, or of all. */
  FetchedServiceInboxCasesCount: (state, { sharedCount, worklistCount, ersCount }) =>
    Object.entries({ shared: sharedCount, worklist: worklistCount, ers: ersCount }).reduce(
      (counted, [listType, count]) =>
        updateList(counted, listType as InboxListType, (list) => list.set("count", count ?? list.get("count"))),
      state,
    ),
} satisfies Reactions<MapOf<ServiceState>, typeof ServiceActions>;
