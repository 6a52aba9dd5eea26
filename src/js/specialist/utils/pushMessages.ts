/*
 * Ties the server's pushed messages to actions of the specialist application. `pushMessages` gives
 * a handler for each message type, `sharedInboxTopics` a handler for each inbox address. Both only
 * build these objects and act later, through the context they were given.
 */
import { InvitationActions } from "../../common/actions/InvitationActions";
import { StatsActions } from "../../common/actions/StatsActions";
import { UserActions } from "../../common/actions/UserActions";
import type { Transcript } from "../../common/actions/UserActions/dictation";
import type { CaseRecord } from "../../common/records/cases/CaseRecord";
import type { Id } from "../../common/records/people/UserRecord";
import { isSameId } from "../../common/reducers/caseRows";
import type { Topics } from "../../common/utils/server/liveChannel";
import { path } from "../../common/utils/server/path";
import type { HandlerContext } from "../../common/utils/store/buildActions";
import { checkOpenCase } from "../actions/checkOpenCase";
import { LiveCallActions } from "../actions/LiveCallActions";
import { refreshCallback } from "../actions/refreshCallback";
import { refreshLists } from "../actions/refreshLists";
import { SpecialistDashboardActions } from "../actions/SpecialistDashboardActions";
import { QUIET_REFRESH } from "./quietRefresh";

type Context = Pick<HandlerContext, "currentState" | "dispatch">;

/** A colleague's step is told before it has reached every list. */
const NOTICE_DELAY = 1000;

/** What the specialist application does with each type of message that the server pushes to the user. */
export function pushMessages(context: Context) {
  const { dispatch } = context;
  // The creators are looked up when `pushMessages` is called, not on import, so the tests can
  // replace them beforehand.
  const { RefreshLiveCall } = LiveCallActions.Actions;
  const { FetchSpecialistAllData } = SpecialistDashboardActions.Actions;
  const { EnableBookingInform, FetchStats } = StatsActions.Actions;
  const { NewFileNotification, RefetchPatientVideoCall, TranscribedSpeech } = UserActions.Actions;
  return {
    call: () => dispatch(RefreshLiveCall()),
    video: () => dispatch(RefreshLiveCall({ videocall: true })),
    message: () => {
      // Not awaited, so the refresh of the dashboard does not wait for the check of the open case.
      void checkOpenCase(context);
      dispatch(FetchSpecialistAllData(QUIET_REFRESH));
    },
    stats: () => dispatch(FetchStats()),
    bookingInform: () => dispatch(EnableBookingInform()),
    invitation: ({ call }: { call: CaseRecord }) => dispatch(InvitationActions.Actions.InvitationReceived({ call })),
    // The whole message is passed on, its `type` included, whereas an invitation hands over only
    // its `call`.
    transcribe: (transcript: Transcript) => dispatch(TranscribedSpeech(transcript)),
    newfile: () => dispatch(NewFileNotification()),
    virtualconsultation: () => dispatch(RefetchPatientVideoCall()),
  };
}

/** One topic for the shared inbox of each service. What the user has done there themselves is no news. */
export function sharedInboxTopics(context: Context, userId: Id, serviceIds: Iterable<Id>): Topics {
  const heed = ({ originator }: { originator?: Id }): void => {
    // A message without an originator is heeded too, as for a new case.
    if (originator && isSameId(originator, userId)) return;
    // The callback is refreshed at once; only the lists wait for the delay.
    void refreshCallback(context);
    // Each notice sets a timer of its own: three in quick succession lead to three calls of
    // `refreshLists`.
    setTimeout(() => refreshLists(context), NOTICE_DELAY);
  };
  // Services 31 and 32 give `/topic/unclaimed/31` and `/topic/unclaimed/32`. They share one
  // handler, which is not told the service, and a repeated id leaves one topic.
  return Object.fromEntries([...serviceIds].map((id) => [path`/topic/unclaimed/${id}`, heed]));
}
