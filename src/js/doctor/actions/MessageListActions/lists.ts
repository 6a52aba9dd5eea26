import type { MapOf } from "immutable";
import { quietly, reportFailure } from "../../../common/actions/attempt";
import { claimMainView, placeOnScreen } from "../../../common/actions/placeOnScreen";
import { repeatOnConflict } from "../../../common/actions/repeatOnConflict";
import { StatsActions } from "../../../common/actions/StatsActions";
import { UIActions } from "../../../common/actions/UIActions";
import { behind, whileBusy } from "../../../common/actions/whileBusy";
import type { BookingEntry } from "../../../common/records/BookingEntry";
import type { CaseListEntry } from "../../../common/records/CaseRecord";
import type { CommonState } from "../../../common/reducers/CommonState";
import type { BookingFilter, CaseFilter, MessageListState } from "../../../common/reducers/messageList";
import { pageHas } from "../../../common/utils/abilities";
import { type DeferredAction, type HandlerContext, SimpleAction } from "../../../common/utils/buildActions";
import { http } from "../../../common/utils/http";
import { path } from "../../../common/utils/path";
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

type SharedInboxPage = { items: CaseListEntry[]; count: number };

const CONFLICT_DELAY = 500;

/** They offer the choice of a case type; what is chosen there hides nothing in the others. */
const PERIODS_WITH_CASE_TYPES = ["outstanding", "completed"];

const claimSharedInbox = placeOnScreen();

/** The case list of one period, page by page. */
export const listHandlers = {
  /** What is asked for stays in force for every later page and period, until it is asked for differently. */
  async FetchMessages(context: HandlerContext<CaseFilter>, request: CaseFilter): Promise<void> {
    const { FetchMessages } = MessageListActions.Actions;
    const period = request.period || shownList(context).get("period") || "outstanding";
    const address = pageHas("ownCases") ? path`/consultations/${period}` : undefined;
    const page = { period, offset: request.offset ?? 0, noBusy: request.noBusy, address };
    const isLatest = claimMainView();
    context.dispatchMe(request);
    await showPage(context, page, isLatest, () => FetchMessages(request));
  },

  async FetchedMessages({ currentState, dispatchMe }: HandlerContext<MessagePage>, page: MessagePage): Promise<void> {
    const isSpecialist = currentState().getIn(["user", "isSpecialist"]);
    dispatchMe(isSpecialist ? { ...page, filter: { date: "", mode: "agenda" } } : page);
  },

  /** With no list on the screen this opens a referrer's outstanding cases; everybody else is left where they are. */
  async RefreshMessages(context: HandlerContext, { noBusy }: Pick<CaseFilter, "noBusy"> = {}): Promise<void> {
    const { FetchMessages, RefreshMessages } = MessageListActions.Actions;
    const ui = context.currentState().get("ui");
    const period = shownList(context).get("period");
    const offset = shownList(context).get("offset");
    const isLatest = claimMainView.join();
    context.dispatchMe();
    if (pageHas("namedViews") && (!period || ui.get("view") !== "messagelist")) return;
    if (!period) {
      await context.dispatch(FetchMessages({ noBusy }));
      return;
    }
    // Somebody may be on the way to another view, or there by now.
    const isStillShown = (): boolean =>
      isLatest() && shownList(context).get("period") === period && shownList(context).get("offset") === offset;
    await showPage(context, { period, offset, noBusy }, isStillShown, () => RefreshMessages({ noBusy }));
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
    const { FetchedSharedInboxPagingData } = MessageListActions.Actions;
    const isLatest = claimSharedInbox();
    context.dispatchMe({ offset });
    await quietly(context, async () => {
      const page = await fetchSharedInbox(offset);
      if (isLatest()) await context.dispatch(FetchedSharedInboxPagingData(page));
    });
  },

  FetchedSharedInboxPagingData: SimpleAction<SharedInboxPage>(),

  /** Every page that is loaded resets it. */
  FilterMessageList: SimpleAction<BookingFilter | null>(),

  ToggledRow: SimpleAction<{ shown: boolean; data: unknown }>(),
};

type WantedPage = {
  period: string;
  offset: number;
  noBusy?: boolean;
  /** Recorded once the list is there, so that a reload brings it back. */
  address?: string;
};

async function showPage(
  context: Pick<HandlerContext, "currentState" | "dispatch" | "updateHistory">,
  { period, offset, noBusy, address }: WantedPage,
  isWanted: () => boolean,
  again: () => DeferredAction<unknown>,
): Promise<void> {
  const { FetchedMessages } = MessageListActions.Actions;
  const { DisableBookingInform, FetchStats } = StatsActions.Actions;
  const { currentState, dispatch } = context;

  const fetchPage = async (): Promise<void> => {
    const caseFilter = shownList(context).get("caseFilter");
    const type = PERIODS_WITH_CASE_TYPES.includes(period) ? caseFilter.get("type") : "AllTypes";
    const filter = { ...caseFilter.toObject(), type, appId: currentState().getIn(["ui", "appId"]) };
    const isInboxPageKept = claimSharedInbox.join();
    const [answer, inboxPage] = await Promise.all([
      fetchMessages(period, offset, shownList(context).get("max"), filter),
      laterInboxPage(context),
    ]);
    if (!isWanted()) return;
    if (!isInboxPageKept()) return fetchPage();
    const { cases: messages, count } = answer;
    const firstInboxPage = { items: answer.unclaimedCases ?? [], count: answer.unclaimedCount ?? 0 };
    const { items: unclaimedCases, count: unclaimedCount } = inboxPage ?? firstInboxPage;
    await dispatch(FetchedMessages({ messages, period, offset, count, unclaimedCases, unclaimedCount }));
    if (address) await context.updateHistory(address);
    if (period === "bookings") dispatch(DisableBookingInform());
  };

  try {
    await whileBusy(noBusy ? behind(context) : context, fetchPage);
    if (!isWanted()) return;
    await dispatch(FetchStats());
    dispatch(UIActions.Actions.HideMenu());
  } catch (error) {
    reportFailure(error);
    repeatOnConflict(error, CONFLICT_DELAY, () => {
      if (isWanted()) dispatch(again());
    });
  }
}

/** A case list brings the first page of the shared inbox; whoever reads another one stays there. */
async function laterInboxPage(context: Pick<HandlerContext, "currentState">): Promise<SharedInboxPage | undefined> {
  const offset = shownList(context).get("unclaimedOffset");
  return offset > 0 ? fetchSharedInbox(offset) : undefined;
}

function fetchSharedInbox(offset: number): Promise<SharedInboxPage> {
  return http.get("/api/specialist/shareInboxPagingData", { offset });
}

function shownList({ currentState }: Pick<HandlerContext, "currentState">): MapOf<MessageListState> {
  return currentState<CaseListsState>().get("messageList");
}
