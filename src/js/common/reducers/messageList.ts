import { List, type MapOf } from "immutable";
import type { MessageListActions } from "../../doctor/actions/MessageListActions";
import type { UIActions } from "../actions/UIActions";
import type { UserActions } from "../actions/UserActions";
import type { BookingEntry } from "../records/calls/BookingEntry";
import type { CaseListEntry, CaseRecord } from "../records/cases/CaseRecord";
import type { PatientFileRecord } from "../records/files/PatientFolderRecord";
import type { Id } from "../records/people/UserRecord";
import { createReducer } from "../utils/store/createReducer";
import { mapOf, type Persistent, patch, persist } from "../utils/store/persistent";
import { hasNewReport, isSameId, markReport } from "./caseRows";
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

/** The case that a reply is written to, with the files attached so far, and what was typed before a call came. */
export type RepliedCase = CaseRecord & { attachFiles?: PatientFileRecord[]; typedReply?: string };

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
  /** Cases whose unsent replies have given way to a call. */
  setAside?: List<Persistent<RepliedCase>>;
  missingOutcomesPrompt: Persistent<Partial<MissingOutcomes> & { show: boolean }>;
};

/** The server's own. */
export const SHARED_INBOX_PAGE = 20;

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

/** Opened once more, the case keeps what its reply has got so far. */
function withReply(
  state: State,
  report: Persistent<RepliedCase>,
  opened?: Persistent<RepliedCase> | null,
): Persistent<RepliedCase> {
  const former = [opened, ...(state.get("setAside") ?? [])];
  const known = former.find((one) => isSameId(one?.get("id"), report.get("id")));
  return known ? patch(report, { attachFiles: known.get("attachFiles"), typedReply: known.get("typedReply") }) : report;
}

const withoutAside = (state: State, id: Id): State =>
  state.update("setAside", (aside) => aside?.filterNot((one) => isSameId(one.get("id"), id)));

/** A call takes the screen. `typed`: the text of each reply, by its case. */
function setAside(state: State, typed: Record<string, string>): State {
  const open = [state.get("openedReport"), state.get("consultationOfFurtherQuestion")].flatMap((one) => one ?? []);
  const cleared = open.reduce((left, one) => withoutAside(left, one.get("id")), state);
  const replied = open.map((one) => one.set("typedReply", typed[one.get("id")]));
  return patch(cleared, {
    openedReport: null,
    showAddFurtherQuestion: false,
    consultationOfFurtherQuestion: null,
    setAside: (cleared.get("setAside") ?? List()).concat(replied),
  });
}

/** A page that was asked for before the server knew what has been read takes no mark away, but a new report does. */
function greet(state: State, page: MissingOutcomes): State {
  return state.update("missingOutcomesPrompt", (prompt) => {
    const read = prompt.get("cases")?.filter((row) => row.get("summary")?.get("readByRequester")) ?? List();
    const fetched = persist(page.cases);
    const cases = fetched
      .filter((row) => read.some((one) => isSameId(one.get("id"), row.get("id")) && !hasNewReport(row, one)))
      .reduce((rows, row) => markReport(rows, row.get("id")), fetched);
    return patch(prompt, { ...page, cases, show: page.count > 0 });
  });
}

function markAsRead(state: State, id: Id): State {
  return state
    .update("messages", (messages) => markReport(messages as List<Persistent<CaseListEntry>>, id))
    .update("missingOutcomesPrompt", (prompt) => prompt.update("cases", (cases) => cases && markReport(cases, id)));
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
        ...(unclaimedCases && { unclaimedCases: persist(unclaimedCases), unclaimedCount }),
        filter: filter ? mapOf(filter) : null,
      }),
    FetchSharedInboxPagingData: (state, { offset }) => state.set("unclaimedOffset", offset),
    FetchedSharedInboxPagingData: (state, { items, count, offset = state.get("unclaimedOffset") }) =>
      patch(state, { unclaimedCases: persist(items), unclaimedCount: count, unclaimedOffset: offset }),
    FilterMessageList: (state, filter) => state.set("filter", filter && mapOf(filter)),

    ShowFurtherQuestionModal: (state, consultation) =>
      patch(withoutAside(state, consultation.get("id")), {
        showAddFurtherQuestion: true,
        consultationOfFurtherQuestion: withReply(state, consultation),
      }),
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

    MarkReportAsRead: markAsRead,
    HideReport: (state) => state.set("openedReport", null),
    SetReportAside: setAside,
    AddedFurtherQuestion: withoutAside,

    PromptingForCaseOutcomes: greet,
    CancelPromptForCaseOutcomes: (state) => state.setIn(["missingOutcomesPrompt", "show"], false),
  })
  .reactOnlyTo<typeof MessageListActions>("MessageList", {
    ReadReport: (state, report: Persistent<RepliedCase>) =>
      withoutAside(state, report.get("id")).set("openedReport", withReply(state, report, state.get("openedReport"))),
  })
  .reactTo<typeof UIActions>({ SetCurrentView: (state) => state.set("unclaimedOffset", 0) })
  .reactTo<typeof UserActions>({ ShowLearningZone: hide })
  .reactTo<Views>(giveWay(hide, ["FetchedMessages"]))
  .build();
