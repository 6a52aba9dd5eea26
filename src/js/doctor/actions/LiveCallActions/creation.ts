import type { MapOf } from "immutable";
import { NOT_COMPLETED } from "../../../common/actions/attempt";
import { pastFailure } from "../../../common/actions/pastFailure";
import { pastConflicts } from "../../../common/actions/repeatLater";
import { UIActions } from "../../../common/actions/UIActions";
import { VoIPActions } from "../../../common/actions/VoIPActions";
import type { CaseRecord } from "../../../common/records/cases/CaseRecord";
import type { ConsultationOption } from "../../../common/records/cases/ConsultationOption";
import type { NewCall } from "../../../common/records/cases/NewCall";
import { isSameId } from "../../../common/reducers/caseRows";
import { isApp } from "../../../common/utils/screen/device";
import { failureText, http, isLost } from "../../../common/utils/server/http";
import { APP_VERSION } from "../../../common/utils/server/settings";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import type { TimerId } from "../../reducers/livecall/LiveCallState";
import type { DoctorState } from "../../store";
import { isInHand } from "../caseInHand";
import { createOnce } from "../createOnce";
import { answersOn, asJson } from "../writtenCaseFields";
import { LiveCallActions } from ".";
import { builtCase, holdBuiltCase } from "./builtCase";

/** The code to dial with lives five minutes; nobody should read it out in the last seconds. */
const UNDIALLED_CALL_LIFETIME = 270_000;

/** How often is looked whether a call that outlasts the code has ended. */
const LINE_CHECK_INTERVAL = 1000;

const CONFLICT_DELAY = 1500;

/** A case as the server created it, with its view of the case being built. */
export type CreatedCase = { call: CaseRecord; newCall?: Partial<NewCall> };

/** The case that was built, as it is to be called. */
type CallToCreate = NewCall & { callback: boolean; type: "CALL" | "VIDEO"; phoneNumber?: string };

type Creation = "call" | "call booking";

/** A call, a call-back or a video call comes into being. */
export const creationHandlers = {
  async ConsultByCall(context: HandlerContext, { type }: { type: "CALL" | "VIDEO" }): Promise<void> {
    const { CreateCall, PrepareFiles } = LiveCallActions.Actions;
    const latest = holdBuiltCase(context);
    context.dispatchMe();
    await context.dispatch(PrepareFiles());
    const built = latest();
    if (built) await context.dispatch(CreateCall({ ...built, callback: false, type }));
  },

  /** The referrer says next where to call. */
  async PreConsultByCallback({ dispatch, dispatchMe }: HandlerContext, _option: "callBack"): Promise<void> {
    dispatchMe();
    window.scrollTo(0, 0);
    await dispatch(LiveCallActions.Actions.PrepareFiles());
  },

  async ConsultByCallback(context: HandlerContext, phoneNumber: string): Promise<void> {
    const { CreateCall } = LiveCallActions.Actions;
    const built = builtCase(context);
    context.dispatchMe();
    await context.dispatch(CreateCall({ ...built, callback: true, phoneNumber, type: "CALL" }));
  },

  async CreateCall(context: HandlerContext, built: CallToCreate): Promise<void> {
    const { AutoReset, CreatedCall } = LiveCallActions.Actions;
    context.dispatchMe();
    const created = await create(context, built, "call");
    if (!created) return;
    await context.dispatch(CreatedCall(created));
    context.dispatch(UIActions.Actions.EnableNavigation());
    await context.dispatch(AutoReset());
    await fillOwnFolder(context, built, created);
  },

  /** The time is chosen once the case exists. Tells whether it does. */
  async CreateCallBooking(context: HandlerContext, built: CallToCreate): Promise<boolean> {
    const { CreatedCallBooking } = LiveCallActions.Actions;
    context.dispatchMe();
    const created = await create(context, built, "call booking");
    if (!created) return false;
    await context.dispatch(CreatedCallBooking(created));
    await fillOwnFolder(context, built, created);
    return true;
  },

  /** A call-back waits at once; every other call is dialled next. */
  async CreatedCall({ dispatch, dispatchMe }: HandlerContext<CreatedCase>, created: CreatedCase): Promise<void> {
    const { call } = created;
    if (call.callback) {
      const { RefreshedLiveCall, RefreshLiveCall } = LiveCallActions.Actions;
      // The server may name another one that waits.
      if (call.status === "CALLED") await dispatch(RefreshedLiveCall({ call }));
      await dispatch(RefreshLiveCall());
      return;
    }
    dispatchMe(created);
    if (!isApp()) void dispatch(VoIPActions.Actions.Setup({ token: call.twilioToken }));
    window.scrollTo(0, 0);
  },

  CreatedCallBooking: SimpleAction<CreatedCase>(),

  /** Unless the case rings in time, the wizard returns to its first step: not while the referrer is on the line. */
  async AutoReset({ currentState, dispatch, dispatchMe }: HandlerContext<TimerId>): Promise<void> {
    const { GoFirstStep } = LiveCallActions.Actions;
    const reset = (): void => {
      const state = currentState<DoctorState>();
      const livecall = state.get("livecall");
      const isAwaited = livecall.get("autoResetFunctionId") === timer;
      const isUndialled = livecall.get("livecall") && livecall.getIn(["newCall", "step"]) === 4;
      if (!isAwaited || !isUndialled) return;
      if (state.getIn(["voip", "calling"])) setTimeout(reset, LINE_CHECK_INTERVAL);
      else dispatch(GoFirstStep());
    };
    const timer = setTimeout(reset, UNDIALLED_CALL_LIFETIME);
    dispatchMe(timer);
  },
};

/** A case that was built without a folder has one by now, for the files that were chosen before. */
async function fillOwnFolder(
  context: Pick<HandlerContext, "currentState" | "dispatch">,
  { folder }: CallToCreate,
  { call }: CreatedCase,
): Promise<void> {
  const work = { caseId: call.id, folderId: call.folder?.id, nhsNumber: call.patient?.nhsNumber };
  if (!folder && isInHand(context, work)) await context.dispatch(LiveCallActions.Actions.PrepareMyFiles());
}

/** The server is asked until it has time for the case, or the referrer has left it. */
function create(
  context: Pick<HandlerContext, "currentState" | "dispatch">,
  built: CallToCreate,
  what: Creation,
): Promise<CreatedCase | undefined> {
  const fields = fieldsOf(context.currentState<DoctorState>(), built);
  const post = () => http.post<CreatedCase>("/consultation/create", fields, { tellsRefusal: true });
  const request = (isSameCase: () => boolean) => {
    const send = () => pastConflicts(post, CONFLICT_DELAY, isSameCase);
    return built.callback ? pastFailure(send, newCallBack(context, built)) : send();
  };
  return createOnce(context, optionOf(built, what), request, (error) => {
    // Only a call-back has been looked for: any other call may have been created all the same.
    const isUnclear = isLost(error) && !built.callback;
    return isUnclear ? NOT_COMPLETED : `There was an error creating the ${what} [ERR: ${failureText(error)}]`;
  });
}

/** A look for the call-back whose answer was lost: it rings all the same, and another request would make a second one. */
function newCallBack({ currentState }: Pick<HandlerContext, "currentState">, { patient, specialityId }: CallToCreate) {
  const known = currentState<DoctorState>().getIn(["livecall", "knownCalls"]);
  return async (error: unknown): Promise<CreatedCase | undefined> => {
    if (!isLost(error)) return undefined;
    const { call } = await http.query<{ call: CaseRecord | null }>("/consultation/current");
    const isNew = call?.callback && !(call.id in known);
    const isAsked = isSameId(call?.departmentId, specialityId) && call?.patient?.nhsNumber === patient?.nhsNumber;
    return isNew && isAsked ? { call } : undefined;
  };
}

function optionOf({ callback, type }: CallToCreate, what: Creation): ConsultationOption {
  if (callback) return "callBack";
  if (what === "call booking") return type === "VIDEO" ? "videocallBooking" : "callBooking";
  return type === "VIDEO" ? "videocall" : "call";
}

function fieldsOf(state: MapOf<DoctorState>, built: CallToCreate) {
  const livecall = state.get("livecall");
  const emisPatientNumber = livecall.get("emisInitiatedCase");
  return {
    specialityId: built.specialityId,
    nhsNumber: built.patient?.nhsNumber,
    patientFolderId: built.folder?.id ?? null,
    callback: built.callback,
    type: built.type,
    phoneNumber: built.phoneNumber,
    pathwayId: built.pathwayId,
    triageHubId: built.triageHubId,
    practiceId: state.getIn(["user", "currentPracticeId"]),
    pathwaySelectionReason: built.pathwaySelectionReason,
    reasonOfCall: built.reasonOfCall,
    replyCallId: built.replyCall?.id ?? null,
    prescreenForms: answersOn(built.prescreenForm),
    summaryMailbox: built.summaryMailbox,
    summaryDecision: built.summaryDecision,
    optionalSummaryDecisions: asJson(built.optionalSummaryDecisions),
    selectedSendToPracticeId: built.selectedSendToPracticeId,
    emisInitiatedCase: Boolean(emisPatientNumber),
    emisPatientNumber,
    systemOneInitiatedCase: livecall.get("systemOneInitiatedCase"),
    sendReportToPatientViaSms: built.sendReportToPatientViaSms,
    appVersionId: APP_VERSION,
    isApp: isApp(),
  };
}
