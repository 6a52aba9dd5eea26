/*
 * Holds the state of the frame around the screens: waits, alerts, prompts, sidebar, uploads and
 * the live connection. Each reaction returns a new state from the old one and the action's
 * argument. All changes to the waits go through showWaits, which derives the busy and cancellable
 * marks from them, so these must not be set by themselves. The sidebar remembers whether a case or
 * the user hid it, and leaving a case gives it back only in the first event.
 */
import { Map as ImmutableMap, List, type MapOf } from "immutable";
import type { LiveCallActions } from "../../doctor/actions/LiveCallActions";
import type { MessageListActions } from "../../doctor/actions/MessageListActions";
import type { InvitationActions } from "../actions/InvitationActions";
import type { LoadActions } from "../actions/LoadActions";
import type { UIActions } from "../actions/UIActions";
import type { Invitation } from "../records/calls/Invitation";
import type {
  AlertOptions,
  CheckedNhsNumber,
  ConfirmationOptions,
  NhsNumberPromptOptions,
  PatientSearch,
  PromptOptions,
} from "../records/dialogs";
import { createReducer } from "../utils/store/createReducer";
import { mapOf, type Persistent, patch, persist } from "../utils/store/persistent";
import { Markup, type Message } from "../utils/texts/markup";
import { giveWay, type Views } from "./giveWay";
import type { Loads } from "./loads";
import { type Wait, type Waits, withoutWait, withWait } from "./waits";

/**
 * The time stamp is the upload's identity in the progress list, so it has to stay the same from
 * one report to the next.
 */
export type UploadProgress = { timeStamp: number; percentage: string };

/** The connected live channel, as other parts use it. */
export type PushClient = {
  send(destination: string, headers: Record<string, string>, body: string): void;
  disconnect(): void;
};

export type View =
  | "call"
  | "messagelist"
  | "images"
  | "files"
  | "learningZone"
  | "correspondence"
  | "virtualConsultation"
  | "dashboard"
  | "inbox"
  | "draftCases"
  | "historicalCases"
  | "schedules"
  | "admin"
  | "users"
  | "roster"
  | "forms"
  | "outcomes"
  | "analytics"
  | "configuration"
  | "ers"
  | "apiKey";

export type AppId = "doctor" | "service" | "specialist" | "practice" | "users" | "ccg" | "vornalixAdmin";

/**
 * The search is there from the moment it is asked for until its result is stored as validated.
 */
type OpenNhsNumberPrompt = NhsNumberPromptOptions & {
  search?: PatientSearch;
  validated?: Persistent<CheckedNhsNumber>;
};

export type UIState = {
  /** Somebody waits. */
  busy: boolean;
  waits?: Waits;
  /** Patient search shows its own spinner instead of the overlay. */
  searchBusy: boolean;
  showMenu: boolean;
  invitation: Persistent<Invitation> | null;
  showErrorModal: boolean;
  showErrorMessage: Message | null;
  view: View | null;
  /**
   * By the name of the load; NoteLoad and ForgetLoad maintain it.
   */
  loads: Loads;
  showConfirmation: MapOf<ConfirmationOptions> | null;
  usersnapLoaded: boolean;
  disableNavigation: boolean;
  /**
   * Null when there is nothing to show; every change of the waits clears it.
   */
  progress: number | null;
  progressList: List<MapOf<UploadProgress>>;
  showSidebar: boolean;
  /** A case that holds the screen has hidden it, not the user. */
  sidebarGaveWay?: boolean;
  /** Stays true for a clinician's assistant. */
  hideAssistantSideBar: boolean;
  /**
   * The client itself rather than a mere flag, so whoever finds it here can send with it. False
   * while there is no connection.
   */
  connected: PushClient | false;
  maximisedModal: boolean;
  initSideBarAni: boolean;
  appId?: AppId;
  /** What ends the latest wait. */
  cancellable?: (() => void) | false;
  /** The user gave up the last busy state; an action still running can see it. */
  cancelled?: boolean;
  showErrorTitle?: string | null;
  showErrorCallback?: (() => void) | null;
  showErrorNumberMingling?: boolean | null;
  showErrorPatient?: AlertOptions["patient"] | null;
  showDetail?: boolean;
  showPrompt?: MapOf<PromptOptions> | null;
  showNhsNumberPrompt?: MapOf<OpenNhsNumberPrompt> | null;
  statusReportUrl?: string;
  /** The title of the current service-status alert. */
  showStatusReportBar?: string | false;
};

export const INITIAL_UI_STATE = mapOf<UIState>({
  busy: false,
  searchBusy: false,
  showMenu: false,
  invitation: null,
  showErrorModal: false,
  showErrorMessage: null,
  view: null,
  loads: ImmutableMap(),
  showConfirmation: null,
  usersnapLoaded: false,
  disableNavigation: false,
  progress: null,
  progressList: List(),
  showSidebar: false,
  hideAssistantSideBar: true,
  connected: false,
  maximisedModal: false,
  initSideBarAni: false,
});

/** The latest wait decides whether it can be cancelled. */
function showWaits(state: MapOf<UIState>, waits: NonNullable<Waits>): MapOf<UIState> {
  // A wait is either a plain mark or a function that cancels it. With a function first and a mark
  // after it, the overlay can't be cancelled until the mark is gone and the function is the latest
  // again.
  const latest = waits.last();
  // Any change of the waits also resets the cancelled mark and the progress, since both belong to
  // the busy state before it. Whoever wants to set one of them has to do so after this call.
  return patch(state, {
    waits,
    busy: !waits.isEmpty(),
    cancellable: typeof latest === "function" && (latest as () => void),
    cancelled: false,
    progress: null,
  });
}

/** What has been let go of before ends unnoticed. */
function endWait(state: MapOf<UIState>, wait: Wait | undefined): MapOf<UIState> {
  // After a cancellation the action that was given up may still report its end. Its wait is no
  // longer in the list, and going on would reset the cancelled mark that the action may yet want
  // to read.
  const waits = state.get("waits");
  return wait && !waits?.includes(wait) ? state : showWaits(state, withoutWait(waits, wait));
}

const DEFAULT_ALERT_TITLE = "Alert";

function showAlert(state: MapOf<UIState>, alert: Message | AlertOptions | undefined): MapOf<UIState> {
  // An empty message opens nothing, just as a missing one.
  if (!alert) return state;
  // A bare text or markup becomes full options with number mingling on; options that are given as
  // an object have to ask for it themselves.
  const options: AlertOptions =
    typeof alert === "string" || alert instanceof Markup ? { message: alert, numberMingling: true } : alert;
  // Every field is written, so that nothing of the previous alert, such as its callback or
  // patient, shows up in this one. An empty title also becomes the default.
  return patch(state, {
    showErrorModal: true,
    showErrorTitle: options.title || DEFAULT_ALERT_TITLE,
    showErrorMessage: options.message,
    showErrorCallback: options.callback ?? null,
    showErrorNumberMingling: options.numberMingling,
    showErrorPatient: options.patient ?? null,
  });
}

function noteProgress(state: MapOf<UIState>, progress: UploadProgress): MapOf<UIState> {
  return state.update("progressList", (uploads) => {
    // The first report of an upload is appended. A later one with the same time stamp changes only
    // the percentage in place, so the rows keep their order: reports for 5, 6 and 5 again leave
    // two rows, 5 before 6.
    const index = uploads.findIndex((upload) => upload.get("timeStamp") === progress.timeStamp);
    return index < 0
      ? uploads.push(mapOf(progress))
      : uploads.update(index, mapOf(progress), (upload) => upload.set("percentage", progress.percentage));
  });
}

function awaitSearch(state: MapOf<UIState>, search: PatientSearch): MapOf<UIState> {
  // Without an open prompt there is nothing to note the search on, and none is opened for it.
  return state.update("showNhsNumberPrompt", (prompt) => prompt?.set("search", search));
}

const enableNavigation = (state: MapOf<UIState>): MapOf<UIState> => state.set("disableNavigation", false);

function giveBackSidebar(state: MapOf<UIState>): MapOf<UIState> {
  // A sidebar that the user closed has no such mark and stays closed.
  return state.get("sidebarGaveWay") ? patch(state, { showSidebar: true, sidebarGaveWay: false }) : state;
}

const leaveCase = (state: MapOf<UIState>): MapOf<UIState> => giveBackSidebar(enableNavigation(state));

/** How the frame around the screens looks; the same in every application. */
export const ui = createReducer(INITIAL_UI_STATE)
  .reactToEvery<typeof UIActions>({
    Busy: (state, wait) => showWaits(state, withWait(state.get("waits"), wait)),
    NotBusy: endWait,
  })
  .reactOnlyTo<typeof UIActions>("UI", { CreatePatientRecord: awaitSearch })
  .reactTo<typeof UIActions>({
    Bootstrap: (state, appId) => state.set("appId", appId),
    // The default does nothing when called, but being a function it still makes the wait one that
    // can be cancelled.
    CancellableBusy: (state, cancel = () => {}) => showWaits(state, withWait(state.get("waits"), cancel)),
    // The mark comes last because ending the wait resets it. Only the latest wait is dropped, so
    // with two of them the state stays busy; the cancelling function isn't called here.
    CancelBusy: (state) => endWait(state, state.get("waits")?.last()).set("cancelled", true),
    SearchBusy: (state) => state.set("searchBusy", true),
    SearchNotBusy: (state) => state.set("searchBusy", false),
    Progress: (state, percentage) => state.set("progress", percentage),
    ProgressList: noteProgress,
    ToggleMenu: (state) => state.update("showMenu", (shown) => !shown),
    HideMenu: (state) => state.set("showMenu", false),
    EndInitAni: (state) => state.set("initSideBarAni", true),
    // The user has decided now, so a case that is left later must not reopen what they closed.
    ToggleSidebar: (state) => patch(state, { showSidebar: !state.get("showSidebar"), sidebarGaveWay: false }),
    // A sidebar that is already hidden is left alone. Marking it here would make giveBackSidebar
    // open one that the user had closed.
    HideSidebar: (state) =>
      state.get("showSidebar") ? patch(state, { showSidebar: false, sidebarGaveWay: true }) : state,
    GiveBackSidebar: giveBackSidebar,
    AssistantHideSidebar: (state) => state.set("hideAssistantSideBar", false),
    SetCurrentView: (state, view) => state.set("view", view),
    ShowErrorModal: showAlert,
    HideErrorModal: (state) =>
      patch(state, {
        showErrorModal: false,
        showErrorTitle: null,
        showErrorMessage: null,
        showErrorCallback: null,
        showErrorNumberMingling: null,
      }),
    ShowConfirmation: (state, options) => state.set("showConfirmation", mapOf(options)),
    HideConfirmation: (state) => state.set("showConfirmation", null),
    ShowPrompt: (state, options) => state.set("showPrompt", mapOf(options)),
    HidePrompt: (state) => state.set("showPrompt", null),
    ShowNhsNumberPrompt: (state, options) => state.set("showNhsNumberPrompt", mapOf(options)),
    HideNhsNumberPrompt: (state) => state.set("showNhsNumberPrompt", null),
    CheckNhsNumber: awaitSearch,
    SearchNhsNumber: awaitSearch,
    // The result takes the place of the search in one step. If the prompt was closed meanwhile,
    // the whole chain is skipped and the result is dropped.
    CheckedNhsNumber: (state, result) =>
      state.update("showNhsNumberPrompt", (prompt) => prompt?.set("validated", persist(result)).remove("search")),
    UsersnapLoaded: (state) => state.set("usersnapLoaded", true),
    DisableNavigation: (state) => state.set("disableNavigation", true),
    EnableNavigation: enableNavigation,
    WebsocketConnected: (state, client) => state.set("connected", client),
    WebsocketDisconnected: (state) => state.set("connected", false),
    ShownMaximisedModal: (state) => state.set("maximisedModal", true),
    HiddenMaximisedModal: (state) => state.set("maximisedModal", false),
    UpdateStatusReportUrl: (state, url) => state.set("statusReportUrl", url),
    ShowStatusReportBar: (state, title) => state.set("showStatusReportBar", title),
    HideStatusReportBar: (state) => state.set("showStatusReportBar", false),
  })
  .reactTo<typeof LoadActions>({
    // A second note under the same name replaces the first one whole, without merging.
    NoteLoad: (state, { name, ...load }) => state.update("loads", (loads) => loads.set(name, mapOf(load))),
    ForgetLoad: (state, name) => state.update("loads", (loads) => loads.delete(name)),
  })
  .reactTo<typeof InvitationActions>({
    InvitationReceived: (state, invitation) => state.set("invitation", persist(invitation)),
    InvitationRefuse: (state) => state.set("invitation", null),
  })
  .reactToEvery<typeof MessageListActions>({ ToggledRow: (state, { shown }) => state.set("showDetail", shown) })
  // The browser's Back leads out of the case that held the page.
  .reactToEvery<typeof LiveCallActions>({ Opened: leaveCase, GoFirstStep: giveBackSidebar })
  .reactTo<Views>(giveWay(leaveCase, []))
  .build();
