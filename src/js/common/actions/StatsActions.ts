import type { MapOf } from "immutable";
import type { CaseCounters } from "../records/cases/CaseCounters";
import type { MessageListState } from "../reducers/messageList";
import { http } from "../utils/server/http";
import { buildActions, type HandlerContext, SimpleAction } from "../utils/store/buildActions";
import { persistence } from "./untilAnswered";

/** `refreshing`: the lists show that their counters are being fetched. */
type StatsRequest = { refreshing: boolean };

/** A counter may be all that tells of a new report. */
const untilAnswered = persistence();

/** The counters beside the case lists, and the booking that may be due. */
export const StatsActions = buildActions({
  async FetchStats(
    { currentState, dispatch, dispatchMe }: HandlerContext<StatsRequest>,
    request: StatsRequest | undefined,
  ): Promise<void> {
    const { FetchedStats } = StatsActions.Actions;
    dispatchMe(request ?? { refreshing: false });
    await untilAnswered(async () => {
      const state = currentState<{ messageList: MapOf<MessageListState> }>();
      const training = state.getIn(["messageList", "caseFilter", "training"]);
      await dispatch(FetchedStats(await http.get<CaseCounters>("/user/stats", { training })));
    });
  },

  FetchedStats: SimpleAction<CaseCounters>(),

  EnableBookingInform: SimpleAction(),
  DisableBookingInform: SimpleAction(),

  async CurrentBooking({ dispatchMe }: HandlerContext): Promise<unknown> {
    dispatchMe();
    return http.get("/consultation/currentBooking");
  },
});
