import type { MapOf } from "immutable";
import { attempt, reportFailure } from "../../../common/actions/attempt";
import { claimMainView, placeOnScreen } from "../../../common/actions/placeOnScreen";
import { repeatOnConflict } from "../../../common/actions/repeatOnConflict";
import { StatsActions } from "../../../common/actions/StatsActions";
import { UIActions } from "../../../common/actions/UIActions";
import { whileBusy } from "../../../common/actions/whileBusy";
import type { BookingEntry } from "../../../common/records/BookingEntry";
import type { CaseListEntry } from "../../../common/records/CaseRecord";
import type { CommonState } from "../../../common/reducers/CommonState";
import type { BookingFilter, CaseFilter, MessageListState } from "../../../common/reducers/messageList";
import { type HandlerContext, SimpleAction } from "../../../common/utils/buildActions";
import { http } from "../../../common/utils/http";
import type { MessageListActions } from ".";
import { fetchMessages } from "./fetchMessages";

type MessageList = typeof MessageListActions.Actions;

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

const claimSharedInbox = placeOnScreen();

/** The case list of one period, page by page. */
export const listHandlers = {
  /** What is asked for stays in force for every later page and period, until it is asked for differently. */
  async FetchMessages(context: HandlerContext<CaseFilter>, request: CaseFilter): Promise<void> {
    const { FetchMessages, FetchedMessages }: MessageList = context.Actions;
    const { DisableBookingInform, FetchStats } = StatsActions.Actions;
    const { currentState, dispatch, dispatchMe } = context;
    const list = currentState<CaseListsState>().get("messageList");
    const period = request.period || list.get("period") || "outstanding";
    const offset = request.offset ?? 0;
    const isLatest = claimMainView();
    dispatchMe(request);

    const showPage = async (): Promise<void> => {
      const state = currentState<CaseListsState>();
      const filter = { ...state.getIn(["messageList", "caseFilter"]).toObject(), appId: state.getIn(["ui", "appId"]) };
      const answer = await fetchMessages(period, offset, list.get("max"), filter);
      if (!isLatest()) return;
      const { cases: messages, count, unclaimedCases = [], unclaimedCount = 0 } = answer;
      await dispatch(FetchedMessages({ messages, period, offset, count, unclaimedCases, unclaimedCount }));
      if (period === "bookings") dispatch(DisableBookingInform());
    };

    try {
      await (request.noBusy ? showPage() : whileBusy(context, showPage));
      if (!isLatest()) return;
      await dispatch(FetchStats());
      dispatch(UIActions.Actions.HideMenu());
    } catch (error) {
      reportFailure(error);
      repeatOnConflict(error, CONFLICT_DELAY, () => {
        if (isLatest()) dispatch(FetchMessages(request));
      });
    }
  },

  async FetchedMessages({ currentState, dispatchMe }: HandlerContext<MessagePage>, page: MessagePage): Promise<void> {
    const isSpecialist = currentState().getIn(["user", "isSpecialist"]);
    dispatchMe(isSpecialist ? { ...page, filter: { date: "", mode: "agenda" } } : page);
  },

  /** With no list on the screen this opens the one of outstanding cases. */
  async RefreshMessages(
    { Actions, currentState, dispatch, dispatchMe }: HandlerContext,
    { noBusy }: Pick<CaseFilter, "noBusy"> = {},
  ): Promise<void> {
    const { FetchMessages }: MessageList = Actions;
    const list = currentState<CaseListsState>().get("messageList");
    dispatchMe();
    await dispatch(FetchMessages({ period: list.get("period") ?? undefined, offset: list.get("offset"), noBusy }));
  },

  async FetchMessagesAtOffset(
    { Actions, currentState, dispatch, dispatchMe }: HandlerContext<number>,
    offset: number,
  ): Promise<void> {
    const { FetchMessages }: MessageList = Actions;
    dispatchMe(offset);
    const period = currentState<CaseListsState>().getIn(["messageList", "period"]);
    await dispatch(FetchMessages({ period: period ?? undefined, offset }));
  },

  async FetchSharedInboxPagingData(context: HandlerContext, { offset }: { offset: number }): Promise<void> {
    const { FetchedSharedInboxPagingData }: MessageList = context.Actions;
    const isLatest = claimSharedInbox();
    context.dispatchMe();
    await attempt(context, async () => {
      const page = await http.get<SharedInboxPage>("/api/specialist/shareInboxPagingData", { offset });
      if (isLatest()) await context.dispatch(FetchedSharedInboxPagingData(page));
    });
  },

  FetchedSharedInboxPagingData: SimpleAction<SharedInboxPage>(),

  /** Every page that is loaded resets it. */
  FilterMessageList: SimpleAction<BookingFilter | null>(),

  ToggledRow: SimpleAction<{ shown: boolean; data: unknown }>(),
};
