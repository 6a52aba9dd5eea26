import type { MapOf } from "immutable";
import { attempt, objectionOr, reportFailure } from "../../../common/actions/attempt";
import { confirmed } from "../../../common/actions/confirmed";
import { finishVideo } from "../../../common/actions/finishVideo";
import { InvitationActions } from "../../../common/actions/InvitationActions";
import { latestAnswer } from "../../../common/actions/latestAnswer";
import { ifLost, pastFailure } from "../../../common/actions/pastFailure";
import { claimMainView, claimReport } from "../../../common/actions/placeOnScreen";
import { repeatLater } from "../../../common/actions/repeatLater";
import { StatsActions } from "../../../common/actions/StatsActions";
import { UIActions } from "../../../common/actions/UIActions";
import { UserActions } from "../../../common/actions/UserActions";
import { VoIPActions } from "../../../common/actions/VoIPActions";
import { fetchCase, UNMET_CALL } from "../../../common/actions/whereabouts";
import { uncover, wholeBehind } from "../../../common/actions/whileBusy";
import type { CaseRecord, CaseStatus } from "../../../common/records/cases/CaseRecord";
import type { Id } from "../../../common/records/people/UserRecord";
import { isSameId } from "../../../common/reducers/caseRows";
import { failureOf, http } from "../../../common/utils/server/http";
import { isWriting, pauseInWriting } from "../../../common/utils/session/lastPress";
import { forgetCall, joinCall } from "../../../common/utils/session/pressedCall";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import { type Fields, type Persistent, plain } from "../../../common/utils/store/persistent";
import { type ActiveCase, isTalking, stageOf } from "../../reducers/livecall/LiveCallState";
import type { DoctorState } from "../../store";
import { agreedInTime } from "../agreedInTime";
import { claimWizard } from "../caseInWizard";
import { saveBehind } from "../draftSaving";
import { MessageListActions } from "../MessageListActions";
import { PatientListActions } from "../PatientListActions";
import { LiveCallActions } from ".";
import { leaveLostBooking } from "./lostBooking";

type Context = Pick<HandlerContext, "currentState" | "dispatch">;

const CONFLICT_DELAY = 1000;

/** Their lists show a report that has just been completed. */
const PERIODS_WITH_REPORTS = ["completed", "outstanding"];

/**
 * `isDeleted`: the call-back that the referrer was waiting for. `unmet`: the booked video call on the screen, which has
 * ended before both were there. `answered`: the call that still rang when this page last heard of it, as it has ended.
 * `other`: a call-back that waits, too; another page has asked for it.
 */
type ActiveCaseAnswer = {
  call: CaseRecord | null;
  isDeleted?: boolean;
  unmet?: Id;
  answered?: CaseRecord;
  other?: CaseRecord | null;
};

const latestLiveCase = latestAnswer<ActiveCaseAnswer>();
const latestPause = latestAnswer<boolean>();

/** The new-case view lies over a list, which must not come to the front under the referrer's hands. */
function changesList(state: MapOf<DoctorState>, news: Fields | undefined): boolean {
  const period = state.getIn(["messageList", "period"]);
  if (state.getIn(["livecall", "livecall"]) || period === null) return false;
  // A deleted case may have been in any of them.
  return (
    news?.command === "deleteCase" ||
    (news?.command === "completeSummarisation" && PERIODS_WITH_REPORTS.includes(period))
  );
}

function isDraftsListShown(state: MapOf<DoctorState>): boolean {
  return !state.getIn(["livecall", "livecall"]) && state.getIn(["messageList", "period"]) === "drafts";
}

/** The referrer waits for this case to be called back, whatever is on the screen. */
function isAwaited(state: MapOf<DoctorState>, id: unknown): boolean {
  const call = state.getIn(["livecall", "call"]) ?? state.getIn(["livecall", "lastCall"]);
  return isSameId(call?.get("id"), id as Id) && call?.get("status") === "CALLED" && Boolean(call.get("callback"));
}

/** The server names a call-back that only waits when there is nothing else. */
const isInNoCall = ({ call }: ActiveCaseAnswer): boolean => !call || Boolean(call.callback && call.status === "CALLED");

const isOnScreen = (state: MapOf<DoctorState>, id: Id): boolean =>
  isSameId(state.getIn(["livecall", "call", "id"]), id);

/** What was known of the call holds good: there is nothing to take the referrer to. */
function goesOn(livecall: DoctorState["livecall"], call: CaseRecord): boolean {
  const known = livecall.get("knownCalls")[call.id];
  return known !== undefined && known === stageOf(call);
}

/**
 * The referrer reads a list, writes a case, or has a patient for a new one, whom the GP system's link may have named, who
 * is still being looked up, or about whom something is asked.
 */
function isOccupied(state: MapOf<DoctorState>): boolean {
  const livecall = state.get("livecall");
  const ui = state.get("ui");
  const newCall = livecall.get("newCall");
  const step = newCall.get("step");
  const isAboutPatient = Boolean(newCall.get("nhsNumber") || ui.get("showConfirmation"));
  // Later, or when they try again, it may be the call-back that they have just asked for.
  const hasPatient = step < 4 && isAboutPatient && !newCall.get("tryAgain");
  const isAtCase = step === 5 || hasPatient || ui.get("searchBusy");
  return (isAtCase && !livecall.get("call")) || !livecall.get("livecall");
}

/** What is written is saved; nothing that was opened or asked for before is to lie over the call. */
function clearScreenFor(
  context: Pick<HandlerContext, "dispatch">,
  call: CaseRecord,
  livecall: DoctorState["livecall"],
): void {
  const { dispatch } = context;
  saveBehind();
  claimWizard();
  // Over the call, "Delete this case?" would seem to mean the patient who is talked about.
  dispatch(UserActions.Actions.CloseWarningDialog());
  uncover(context);
  // Whoever only waits for a call can read on.
  if (isTalking(call.status, call.followupCallStatus) && !goesOn(livecall, call)) {
    // A list or a report that was asked for before, and comes late, would hide the patient who is talked about.
    claimMainView();
    claimReport();
    dispatch(MessageListActions.Actions.SetReportAside());
  }
  // The written case held it, and is no longer on the screen.
  dispatch(UIActions.Actions.EnableNavigation());
}

/** Of a call that is no more its case tells whether both have been there, or whether it was answered unseen. */
async function fetchLiveCase(
  { currentState }: Pick<HandlerContext, "currentState">,
  news: Fields | undefined,
): Promise<ActiveCaseAnswer> {
  const livecall = currentState<DoctorState>().get("livecall");
  const shown = livecall.get("call");
  const held = shown ?? livecall.get("lastCall");
  const hasRung = held?.get("status") === "CALLED";
  const isVideo = shown?.get("type") === "VIDEO" && shown.get("status") === "ASSIGNED" && shown.get("specialistId");
  const answer = await http.query<ActiveCaseAnswer>("/consultation/current", news);
  if (!held || !(hasRung || isVideo) || !isInNoCall(answer)) return answer;
  // It goes on waiting.
  if (isSameId(answer.call?.id, held.get("id"))) return answer;
  const ended = await fetchCase(held.get("id")).catch((error: unknown) => {
    // It is asked for again: until then nobody knows how it has ended.
    if (failureOf(error).status === 409) throw error;
    reportFailure(error);
  });
  if (!hasRung) return ended?.status === "CREATED" ? { ...answer, unmet: ended.id } : answer;
  // It goes on waiting, beside the one that the server names.
  if (shown?.get("callback") && ended?.status === "CALLED") return { call: ended, other: answer.call };
  // One that was sent in writing after it had rung in vain is answered, too.
  if (ended?.type !== "CALL" || ended.status !== "COMPLETED" || hasRungAgainInVain(ended)) return answer;
  // A further call that rings, or was not answered, is none to this page: it would never hear of its end.
  return { ...answer, answered: { ...ended, followupCallStatus: null } };
}

/** After a booked call whose line has broken its specialist still holds the case, whether they answer or not. */
function hasRungAgainInVain({ callRecords, calledDateTime = 0 }: CaseRecord): boolean {
  const latest = (callRecords ?? []).filter(({ dateCreated }) => dateCreated >= calledDateTime);
  return latest.length > 0 && latest.every(({ outcome }) => outcome !== "Accepted");
}

/** The next blanks of whoever is writing would close the alert, and then the dialog in which they write. */
async function tellUnmetCall({ currentState, dispatch }: Context): Promise<void> {
  // A specialist who has tried it once more in vain is told of once.
  const hasWaited = await latestPause(isWriting() ? pauseInWriting() : Promise.resolve(false));
  const livecall = currentState<DoctorState>().get("livecall");
  const call = plain<ActiveCase>(livecall.get("call") ?? livecall.get("lastCall")) ?? null;
  if (hasWaited !== undefined && isInNoCall({ call })) dispatch(UIActions.Actions.ShowAlert(UNMET_CALL));
}

/** There is nothing to rate. */
async function leaveUnmetCall(context: Context, { call }: ActiveCaseAnswer): Promise<void> {
  const { dispatch } = context;
  const { Cancel, FoundCallback, RefreshedLiveCall } = LiveCallActions.Actions;
  // As long as it is known to go on, it would not come back to the screen.
  await dispatch(RefreshedLiveCall({ call: null }));
  if (call) dispatch(FoundCallback(call));
  await dispatch(Cancel(true));
  tellUnmetCall(context).catch(reportFailure);
}

/** A specialist may have been quicker. */
async function hasEnded(id: Id): Promise<boolean> {
  const call = await fetchCase(id);
  return !call || call.status === "HUNGUP" || call.status === "TERMINATED";
}

/** Following a call until it ends. */
export const callHandlers = {
  /** Takes the server's message that something has changed, or options of its own. */
  async RefreshLiveCall(context: HandlerContext<Fields | undefined>, news: Fields | undefined): Promise<void> {
    const { FoundCallback, RefreshedLiveCall, RefreshLiveCall } = LiveCallActions.Actions;
    const { RefetchPatientConsultations } = PatientListActions.Actions;
    const { currentState, dispatch, dispatchMe } = context;
    dispatchMe(news);
    if (news?.command === "deleteCase") leaveLostBooking(context, news.id as Id).catch(reportFailure);
    try {
      const answer = await latestLiveCase(fetchLiveCase(context, news));
      const isDeleted = news?.command === "deleteCase" && isAwaited(currentState<DoctorState>(), news.id);
      const isUnmet = answer?.unmet && isOnScreen(currentState<DoctorState>(), answer.unmet);
      // The page may have slept, or been offline, while a specialist answered and hung up.
      if (answer?.answered && isOnScreen(currentState<DoctorState>(), answer.answered.id)) {
        await dispatch(RefreshedLiveCall({ call: answer.answered }));
      }
      if (answer?.other) dispatch(FoundCallback(answer.other));
      if (isUnmet) await leaveUnmetCall(context, answer);
      else if (answer) await dispatch(RefreshedLiveCall({ ...answer, isDeleted }));
      // Only now: once a slow list has come, the answer would be too old for a call that has begun meanwhile.
      if (changesList(currentState<DoctorState>(), news)) {
        await dispatch(MessageListActions.Actions.RefreshMessages({ noBusy: true }));
      }
      if (!news?.skipRefreshStats) await dispatch(StatsActions.Actions.FetchStats()).catch(reportFailure);
      // An answer, or a deletion: the page of its patient shows it, too.
      if (news?.command) await wholeBehind(context).dispatch(RefetchPatientConsultations());
    } catch (error) {
      reportFailure(error);
      repeatLater(error, CONFLICT_DELAY, () => dispatch(RefreshLiveCall(news)));
    }
  },

  async RefreshedLiveCall(context: HandlerContext<ActiveCaseAnswer>, answer: ActiveCaseAnswer): Promise<void> {
    const { FoundCallback } = LiveCallActions.Actions;
    const { currentState, dispatch, dispatchMe } = context;
    const { call, isDeleted, answered } = answer;
    const livecall = currentState<DoctorState>().get("livecall");
    const waiting = (isDeleted && livecall.get("call")) || livecall.get("lastCall");
    const over = isInNoCall(answer) && (livecall.get("call") ?? livecall.get("lastCall"));
    if (over) forgetCall(over.get("id"));
    const isUnanswered =
      !isDeleted && !answered && !call && waiting?.get("callback") && waiting.get("status") === "CALLED";
    if (isDeleted || isUnanswered) {
      const name = waiting?.getIn(["patient", "patientRecord", "fullName"]) ?? "your patient";
      const end = isDeleted
        ? "has ended: the case has been deleted."
        : "has not been answered. You can resume it from your drafts.";
      dispatch(UIActions.Actions.ShowAlert(`Your Call Back request for ${name} ${end}`));
    }
    // What goes on takes nobody out of the list or the new case that they have turned to.
    const isKnown = call && !livecall.get("call") && goesOn(livecall, call);
    // Nor does a call-back that was there before the page, or that another page has asked for.
    if (call?.callback && call.status === "CALLED" && (isKnown || isOccupied(currentState<DoctorState>()))) {
      dispatch(FoundCallback(call));
      return;
    }
    if (isKnown) return;
    if (call) clearScreenFor(context, call, livecall);
    const isAnswered = call?.status === "ASSIGNED";
    const isPlacedHere = !call?.callback && !call?.videocall;
    if (isAnswered && isPlacedHere) dispatch(VoIPActions.Actions.Prompt("Connected to specialist"));
    dispatchMe(answer);
    // What goes on in the browser is another call, and stays in sight.
    if (isAnswered && !isPlacedHere && currentState<DoctorState>().getIn(["voip", "calling"])) {
      dispatch(VoIPActions.Actions.Maximise());
    }
    // They have just been told to look there.
    if (isUnanswered && isDraftsListShown(currentState<DoctorState>())) {
      await dispatch(MessageListActions.Actions.RefreshMessages({ noBusy: true }));
    }
  },

  /** It waits beside what the referrer is at. */
  FoundCallback: SimpleAction<CaseRecord>(),

  /** Nobody is to answer the call any more. */
  async InterruptCall(context: HandlerContext<Id>): Promise<void> {
    const livecall = context.currentState<DoctorState>().get("livecall");
    const id = livecall.getIn(["call", "id"]) ?? livecall.getIn(["newCall", "pendingCall", "id"]);
    if (!id) return;
    context.dispatchMe(id);
    const send = async () => {
      await http.post("/consultation/interrupt", { id });
      return { success: true };
    };
    const look = ifLost(() => hasEnded(id));
    const isDone = await attempt(context, () => pastFailure(send, look));
    if (isDone) await context.dispatch(LiveCallActions.Actions.Opened());
  },

  /** The browser's call has ended. A call-back that waits has nothing to do with it. */
  async VoIPHangUp({
    currentState,
    dispatch,
    dispatchMe,
  }: HandlerContext<{ id?: Id; status?: CaseStatus }>): Promise<void> {
    const call = currentState<DoctorState>().getIn(["livecall", "call"]);
    const status = call?.get("status");
    dispatchMe({ id: call?.get("id"), status });
    if (status === "CALLED" && !call?.get("callback")) await dispatch(LiveCallActions.Actions.InterruptCall());
  },

  /** A call that nobody answered is listed: it can be dialled again. */
  async ResumeCall(context: HandlerContext<Persistent<CaseRecord>>, call: Persistent<CaseRecord>): Promise<void> {
    const what = call.get("callback") ? "resume this Call Back request" : "re-dial this call";
    const id = call.get("id");
    // They may have done so in another tab, and talk already.
    const ask = async () =>
      (await confirmed(context, { message: `Would you like to ${what}?` })) &&
      !isOnScreen(context.currentState<DoctorState>(), id);
    if (!(await agreedInTime(context, id, ask))) return;
    context.dispatchMe(call);
    await context.dispatch(LiveCallActions.Actions.TryAgain());
  },

  /** Specialists who are invited to it find the referrer where they were when the invitation is cancelled. */
  async StartVideoCall(context: HandlerContext, id: Id): Promise<void> {
    const { RefreshLiveCall, SaveNewCaseStep, StartedVideo } = LiveCallActions.Actions;
    const isStillWanted = claimMainView.join();
    context.dispatchMe();
    context.dispatch(SaveNewCaseStep());
    joinCall(id);
    const send = () => http.post<object>("/consultation/startVideocall", { id });
    const look = async () => ((await fetchCase(id))?.status === "ASSIGNED" ? { success: true } : undefined);
    const answer = await attempt(
      context,
      () => pastFailure(send, look),
      objectionOr("There was an error creating the video conference. Please try again later."),
    );
    // On a slow line they may be at another patient's case by now.
    if (answer !== undefined && isStillWanted()) context.dispatch(StartedVideo());
    // The server's message alone may have gone astray, and the room would be out of reach.
    await context.dispatch(RefreshLiveCall());
  },

  /** The referrer writes what they have learned from this call, and has finished with it. */
  Reflect: SimpleAction<Persistent<CaseRecord>>(),
  SetReflectionAside: SimpleAction(),
  Reflected: SimpleAction<Id>(),

  StartedVideo: SimpleAction(),
  SaveNewCaseStep: SimpleAction(),

  async FinishVideoCall(context: HandlerContext, { id }: { id: Id }): Promise<void> {
    context.dispatchMe();
    const answer = await attempt(context, () => finishVideo(id), "Sorry, please try it again.");
    // Nobody came to a booked call: its time may last, and it can be started again.
    if (answer?.status === "CREATED") {
      forgetCall(id);
      // By now they may be at another patient's case.
      if (isOnScreen(context.currentState<DoctorState>(), id)) {
        context.dispatch(InvitationActions.Actions.CanceledInvitation());
      }
    }
    await context.dispatch(LiveCallActions.Actions.RefreshLiveCall());
  },
};
