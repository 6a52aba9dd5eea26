import type { MapOf } from "immutable";
import { reportFailure } from "../../../common/actions/attempt";
import { LoadActions } from "../../../common/actions/LoadActions";
import { loader } from "../../../common/actions/loader";
import { claimMainView } from "../../../common/actions/placeOnScreen";
import { StatsActions } from "../../../common/actions/StatsActions";
import { UIActions } from "../../../common/actions/UIActions";
import { behind, type Waiter } from "../../../common/actions/whileBusy";
import type { BookingEntry } from "../../../common/records/calls/BookingEntry";
import type { CaseListEntry } from "../../../common/records/cases/CaseRecord";
import type { CommonState } from "../../../common/reducers/CommonState";
import { type Load, loadOf } from "../../../common/reducers/loads";
import {
  type BookingFilter,
  type CaseFilter,
  type MessageListState,
  SHARED_INBOX_PAGE,
} from "../../../common/reducers/messageList";
import { pageHas } from "../../../common/utils/pages/abilities";
import { http } from "../../../common/utils/server/http";
import { path } from "../../../common/utils/server/path";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import { MessageListActions } from ".";
import { fetchMessages } from "./fetchMessages";

/** The slices that every application with case lists has. */
export type CaseListsState = CommonState & { messageList: MapOf<MessageListState> };

type MessagePage = {
  messages: (CaseListEntry | BookingEntry)[];
  period: string;
  offset: number;
  count: number;
  unclaimedCases?: CaseListEntry[];
  unclaimedCount?: number;
  filter?: BookingFilter | null;
};

type SharedInboxPage = { items: CaseListEntry[]; count: number; offset?: number };

/** They offer the choice of a case type; what is chosen there hides nothing in the others. */
const PERIODS_WITH_CASE_TYPES = ["outstanding", "completed"];

/** Their lists hold what is one's own, whichever cases were chosen among the completed ones. */
const OWN_PERIODS = ["outstanding", "bookings"];

const loadMessages = loader("messages", { place: claimMainView });
const loadSharedInbox = loader("sharedInbox");

/** The case list of one period, page by page. */
export const listHandlers = {
  /** What is asked for stays in force for every later page and period, until it is asked for differently. */
  async FetchMessages(context: HandlerContext<CaseFilter>, request: CaseFilter): Promise<void> {
    const period = request.period || shownList(context).get("period") || "outstanding";
    const address = pageHas("ownCases") ? path`/consultations/${period}` : undefined;
    context.dispatchMe(request);
    await showPage(context, { period, offset: request.offset ?? 0, noBusy: request.noBusy, address });
  },

  async FetchedMessages({ currentState, dispatchMe }: HandlerContext<MessagePage>, page: MessagePage): Promise<void> {
    const isSpecialist = currentState().getIn(["user", "isSpecialist"]);
    dispatchMe(isSpecialist && !page.filter ? { ...page, filter: { date: "", mode: "agenda" } } : page);
  },

  /** With no list on the screen this opens a referrer's outstanding cases; everybody else is left where they are. */
  async RefreshMessages(context: HandlerContext, { noBusy }: Pick<CaseFilter, "noBusy"> = {}): Promise<void> {
    const { FetchMessages } = MessageListActions.Actions;
    const ui = context.currentState().get("ui");
    const period = shownList(context).get("period");
    const offset = shownList(context).get("offset");
    context.dispatchMe();
    if (pageHas("namedViews") && (!period || ui.get("view") !== "messagelist")) return;
    if (!period) {
      await context.dispatch(FetchMessages({ noBusy }));
      return;
    }
    // Somebody may be on the way to another view, or there by now.
    const isStillShown = (): boolean =>
      shownList(context).get("period") === period && shownList(context).get("offset") === offset;
    await showPage(context, { period, offset, noBusy, isStillShown });
  },

  async FetchMessagesAtOffset(context: HandlerContext<number>, offset: number): Promise<void> {
    const { FetchMessages } = MessageListActions.Actions;
    context.dispatchMe(offset);
    await context.dispatch(FetchMessages({ period: shownList(context).get("period") ?? undefined, offset }));
  },

  async FetchSharedInboxPagingData(
    context: HandlerContext<{ offset: number }>,
    { offset }: { offset: number },
  ): Promise<void> {
    context.dispatchMe({ offset });
    await showInboxPage(context, offset);
  },

  FetchedSharedInboxPagingData: SimpleAction<SharedInboxPage>(),

  /** Holds until another page is loaded. */
  FilterMessageList: SimpleAction<BookingFilter | null>(),

  ToggledRow: SimpleAction<{ shown: boolean; data: unknown }>(),
};

type WantedPage = {
  period: string;
  offset: number;
  noBusy?: boolean;
  /** Recorded with the list, so that a reload brings it back. */
  address?: string;
  /** For a refresh. */
  isStillShown?: () => boolean;
};

async function showPage(
  context: Waiter & Pick<HandlerContext, "currentState" | "updateHistory">,
  { period, offset, noBusy, address, isStillShown }: WantedPage,
): Promise<void> {
  const { FetchedMessages } = MessageListActions.Actions;
  const { DisableBookingInform, FetchStats } = StatsActions.Actions;
  const { dispatch } = context;
  const list = shownList(context);
  const filter = list.get("caseFilter");
  const query = {
    period,
    offset,
    max: list.get("max"),
    global: filter.get("global") && !OWN_PERIODS.includes(period),
    training: filter.get("training"),
    type: PERIODS_WITH_CASE_TYPES.includes(period) ? filter.get("type") : "AllTypes",
    appId: context.currentState().get("ui").get("appId"),
  };

  await loadMessages(noBusy ? behind(context) : context, query, {
    isStillShown,
    request: (page) => fetchMessages(period, page.offset, page.max, page),
    async show({ cases: messages = [], count = 0, unclaimedCases, unclaimedCount }, page, error) {
      // Nobody asked for a list that opens by itself, nor why it doesn't.
      if (error && noBusy && !shownList(context).get("period")) return;
      // Whoever looks at the bookings of one day goes on to do so, whoever has changed them.
      const filter = isStillShown && shownList(context).get("filter")?.toObject();
      const inboxOffset = shownList(context).get("unclaimedOffset");
      const inbox = inboxOffset === 0 && unclaimedCases ? { unclaimedCases, unclaimedCount } : {};
      dispatch(FetchedMessages({ messages, period, offset: page.offset, count, filter, ...inbox }));
      noteInbox(context, error ? "failed" : "loaded");
      if (inboxOffset > 0 && unclaimedCases) showInboxPage(behind(context), inboxOffset);
      dispatch(UIActions.Actions.HideMenu());
      if (address) await context.updateHistory(address);
      if (!error && period === "bookings") dispatch(DisableBookingInform());
      dispatch(FetchStats()).catch(reportFailure);
    },
  });
}

/** A case list brings the first page of the shared inbox; whoever reads another one stays there. */
async function showInboxPage(context: Waiter & Pick<HandlerContext, "currentState">, offset: number): Promise<void> {
  const { FetchedSharedInboxPagingData } = MessageListActions.Actions;
  await loadSharedInbox(
    context,
    { offset, max: SHARED_INBOX_PAGE },
    {
      request: (page) => http.get<SharedInboxPage>("/api/specialist/shareInboxPagingData", { offset: page.offset }),
      show: ({ items = [], count = 0 }, page) =>
        context.dispatch(FetchedSharedInboxPagingData({ items, count, offset: page.offset })),
    },
  );
}

/** Its first page has come with a case list, or has not; what is there already stays. */
function noteInbox({ currentState, dispatch }: Pick<HandlerContext, "currentState" | "dispatch">, load: Load): void {
  if (loadOf(currentState(), "sharedInbox") === "loaded") return;
  dispatch(LoadActions.Actions.NoteLoad({ name: "sharedInbox", asked: "", load }));
}

function shownList({ currentState }: Pick<HandlerContext, "currentState">): MapOf<MessageListState> {
  return currentState<CaseListsState>().get("messageList");
}
