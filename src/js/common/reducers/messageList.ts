import { List, type MapOf } from "immutable";
import type { MessageListActions } from "../../doctor/actions/MessageListActions";
import type { UIActions } from "../actions/UIActions";
import type { UserActions } from "../actions/UserActions";
import type { BookingEntry } from "../records/BookingEntry";
import type { CaseListEntry, CaseRecord } from "../records/CaseRecord";
import type { PatientFileRecord } from "../records/PatientFolderRecord";
import { createReducer } from "../utils/createReducer";
import { mapOf, type Persistent, patch, persist } from "../utils/persistent";
import { isSameId, markReport } from "./caseRows";
import { giveWay, type Views } from "./giveWay";

/** What the last request for a case list asked for; the counters are asked for likewise. */
export type CaseFilter = {
  training?: boolean;
  /** The cases of the whole service or practice rather than the user's own. */
  global?: boolean;
  type?: string;
  period?: string;
  offset?: number;
  noBusy?: boolean;
};

/** Which bookings of the page are shown, and how. */
export type BookingFilter = { date?: string | null; mode?: "agenda" | "day" | "month" };

/** One page of the user's cases that lack an outcome. */
export type MissingOutcomes = { cases: CaseListEntry[]; count: number; offset: number };

/** The case that a reply is written to, with the files attached so far. */
export type RepliedCase = CaseRecord & { attachFiles?: PatientFileRecord[] };

export type MessageListState = {
  /** In the period "bookings" booked slots, in every other one cases. */
  messages: List<Persistent<CaseListEntry | BookingEntry>>;
  /** Null while another view is shown. */
  period: string | null;
  count: number;
  offset: number;
  max: number;
  /** The page of the shared inbox that is shown, and where it begins. */
  unclaimedOffset: number;
  unclaimedCases?: List<Persistent<CaseListEntry>>;
  unclaimedCount?: number;
  filter: MapOf<BookingFilter> | null;
  caseFilter: MapOf<CaseFilter>;
  showAddFurtherQuestion: boolean;
  consultationOfFurtherQuestion: Persistent<RepliedCase> | null;
  openedReport?: Persistent<RepliedCase> | null;
  missingOutcomesPrompt: Persistent<Partial<MissingOutcomes> & { show: boolean }>;
};

export const INITIAL_MESSAGE_LIST_STATE = mapOf<MessageListState>({
  messages: List(),
  period: null,
  count: 0,
  offset: 0,
  max: 10,
  unclaimedOffset: 0,
  showAddFurtherQuestion: false,
  consultationOfFurtherQuestion: null,
  filter: null,
  caseFilter: mapOf({ training: true, global: false }),
  missingOutcomesPrompt: mapOf({ show: false }),
});

type State = MapOf<MessageListState>;

function changeAttachments(
  state: State,
  change: (files: List<Persistent<PatientFileRecord>>) => List<Persistent<PatientFileRecord>>,
): State {
  const target = state.get("consultationOfFurtherQuestion") ? "consultationOfFurtherQuestion" : "openedReport";
  return state.update(target, (replied) => replied?.update("attachFiles", (files = List()) => change(files)));
}

const hide = (state: State): State => state.set("period", null);

/** The case list of one period, and what is open over it. */
export const messageList = createReducer(INITIAL_MESSAGE_LIST_STATE)
  .reactTo<typeof MessageListActions>({
    FetchMessages: (state, request) => state.update("caseFilter", (filter) => patch(filter, request)),
    FetchedMessages: (state, { messages, period, offset, count, unclaimedCases, unclaimedCount, filter }) =>
      patch(state, {
        messages: persist(messages),
        period,
        offset,
        count,
        unclaimedCases: persist(unclaimedCases),
        unclaimedCount,
        filter: filter ? mapOf(filter) : null,
      }),
    FetchSharedInboxPagingData: (state, { offset }) => state.set("unclaimedOffset", offset),
    FetchedSharedInboxPagingData: (state, { items, count }) =>
      patch(state, { unclaimedCases: persist(items), unclaimedCount: count }),
    FilterMessageList: (state, filter) => state.set("filter", filter && mapOf(filter)),

    ShowFurtherQuestionModal: (state, consultation) =>
      patch(state, { showAddFurtherQuestion: true, consultationOfFurtherQuestion: consultation }),
    HideFurtherQuestionModal: (state) =>
      patch(state, { showAddFurtherQuestion: false, consultationOfFurtherQuestion: null }),
    AttachFileToConsultationReply: (state, file) => changeAttachments(state, (files) => files.push(persist(file))),
    RemoveAttachedFileFromConsultationReply: (state, index) => changeAttachments(state, (files) => files.delete(index)),
    AttachedFileChanged: (state, { consultation }) => {
      const bookings = state.get("messages") as List<Persistent<BookingEntry>>;
      return state.set(
        "messages",
        bookings.map((booking) =>
          isSameId(booking.getIn(["consultation", "id"]), consultation.id)
            ? booking.set("consultation", persist(consultation))
            : booking,
        ),
      );
    },

    ReadReport: (state, report: Persistent<RepliedCase>) => {
      const opened = state.get("openedReport");
      const isSameCase = isSameId(opened?.get("id"), report.get("id"));
      // Opened once more, it keeps what its reply has got so far.
      return state.set("openedReport", isSameCase ? report.set("attachFiles", opened?.get("attachFiles")) : report);
    },
    MarkReportAsRead: (state, id) =>
      state.set("messages", markReport(state.get("messages") as List<Persistent<CaseListEntry>>, id)),
    HideReport: (state) => state.set("openedReport", null),

    PromptingForCaseOutcomes: (state, page) =>
      state.update("missingOutcomesPrompt", (prompt) =>
        patch(prompt, { ...persist(page).toObject(), show: page.count > 0 }),
      ),
    CancelPromptForCaseOutcomes: (state) => state.setIn(["missingOutcomesPrompt", "show"], false),
  })
  .reactTo<typeof UIActions>({ SetCurrentView: (state) => state.set("unclaimedOffset", 0) })
  .reactTo<typeof UserActions>({ ShowLearningZone: hide })
  .reactTo<Views>(giveWay(hide, ["FetchedMessages"]))
  .build();
