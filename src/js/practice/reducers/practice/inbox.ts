import type { List, MapOf } from "immutable";
import type {
  PracticeInboxEntry,
  PracticeInboxFilter,
  PracticeInboxList,
} from "../../../common/records/cases/PracticeInbox";
import { isSameId } from "../../../common/reducers/caseRows";
import type { Reactions } from "../../../common/utils/store/createReducer";
import { keepUnchanged } from "../../../common/utils/store/keepUnchanged";
import { type Persistent, patch, persist } from "../../../common/utils/store/persistent";
import type { InboxChoices, OfferedCases } from "../../actions/inboxPages";
import type { PracticeActions } from "../../actions/PracticeActions";
import type { PracticeState } from ".";

type InboxListState = {
  /** Days and selections that are null are worked out when the list is asked for. */
  filter: PracticeInboxFilter;
  cases: PracticeInboxEntry[];
  /** How many there are on all pages; null until the server has told it. */
  count: number | null;
  /** Null until the server has told those of this search. */
  choices: InboxChoices | null;
};

export type InboxList = Persistent<InboxListState>;

export type InboxState = {
  practiceConsultations: Persistent<Record<PracticeInboxList, InboxListState>>;
  /** Whose cases, and of which services, the lists can be searched for. */
  practiceConsultationFilter: Persistent<OfferedCases> | null;
};

const listOf = (...types: string[]): InboxListState => ({
  filter: { offset: 0, max: 10, from: null, to: null, types },
  cases: [],
  count: null,
  choices: null,
});

const UNTOUCHED = persist({
  inbox: listOf("DEVEDUDE", "EMAIL", "PatientQuestionnaire", "CALL", "VIDEO"),
  awaiting: listOf("DEVEDUDE", "PatientQuestionnaire", "CALL", "VIDEO"),
  deleted: listOf("TEXT", "CALL", "VIDEO"),
});

export const INITIAL_INBOX_STATE: InboxState = {
  practiceConsultations: UNTOUCHED,
  practiceConsultationFilter: null,
};

const updateList = (
  state: MapOf<PracticeState>,
  name: PracticeInboxList,
  change: (list: InboxList) => InboxList,
): MapOf<PracticeState> => state.update("practiceConsultations", (lists) => lists.update(name, change));

const withFilter = (list: InboxList, changes: Partial<PracticeInboxFilter>): InboxList =>
  list.update("filter", (filter) => patch(filter, persist(changes).toObject()));

export const inboxReactions = {
  ShowInbox: (state) => state.set("practiceConsultations", UNTOUCHED),

  /** What it finds may be of other pathways; deleted cases are also narrowed down to services. */
  SearchPracticeConsultations(state, { list: name, ...changes }) {
    const everything = { pathways: null, outcomes: null, ...(name === "deleted" && { services: null }) };
    return updateList(state, name, (list) =>
      withFilter(list, { offset: 0, ...everything, ...changes }).set("choices", null),
    );
  },
  NarrowPracticeConsultations: (state, { list: name, ...changes }) =>
    updateList(state, name, (list) => withFilter(list, { offset: 0, ...changes })),

  FetchedPracticeConsultations: (state, { list: name, offset, items, count, choices }) =>
    updateList(state, name, (list) =>
      patch(withFilter(list, { offset }), {
        cases: keepUnchanged(list.get("cases"), persist(items)),
        count,
        choices: choices ? keepUnchanged(list.get("choices"), persist(choices)) : list.get("choices"),
      }),
    ),
  FetchedPracticeConsultationFilter: (state, offered) =>
    state.set("practiceConsultationFilter", keepUnchanged(state.get("practiceConsultationFilter"), persist(offered))),

  /** Also where its row stands behind a count. */
  UpdateConsultationsSyncStatus(state, { id, ...status }) {
    const note = (rows: List<Persistent<PracticeInboxEntry>>) =>
      rows.map((row) => (isSameId(row.get("id"), id) ? patch(row, status) : row));
    return updateList(state, "inbox", (list) => list.update("cases", note)).update(
      "cases",
      (page) => page?.update("items", note) ?? null,
    );
  },
} satisfies Reactions<MapOf<PracticeState>, typeof PracticeActions>;
