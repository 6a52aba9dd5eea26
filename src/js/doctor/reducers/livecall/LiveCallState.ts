import { List, type MapOf } from "immutable";
import type { CaseRecord } from "../../../common/records/cases/CaseRecord";
import type { CaseFiles, NewCall } from "../../../common/records/cases/NewCall";
import type { PatientFileRecord } from "../../../common/records/files/PatientFolderRecord";
import type { PdsPatient } from "../../../common/records/patients/PdsPatient";
import type { UserEntry } from "../../../common/records/people/UserEntry";
import type { Id } from "../../../common/records/people/UserRecord";
import type { ServiceOffer } from "../../../common/records/services/ServiceOffer";
import type { CommonState } from "../../../common/reducers/CommonState";
import { mapOf, type Persistent, persist } from "../../../common/utils/store/persistent";

/** How far a call has come. A video call is assigned before anybody has accepted the invitation to it. */
export function stageOf(call: CaseRecord): CaseRecord["status"] | "INVITING" | "AGAIN" {
  const { status, videocall, specialistId, followupCallStatus } = call;
  if (followupCallStatus === "CONNECTED") return "AGAIN";
  return videocall && specialistId === null ? "INVITING" : status;
}

/** The referrer and a specialist, for the first time or in a further call. */
export const isTalking = (
  status: CaseRecord["status"] | undefined,
  followupCallStatus: CaseRecord["followupCallStatus"],
): boolean => status === "ASSIGNED" || followupCallStatus === "CONNECTED";

const TALKS: ReturnType<typeof stageOf>[] = ["ASSIGNED", "INVITING", "AGAIN"];

/** With a specialist, or in a room where one is awaited, whatever the page shows. */
export function isInTalk(livecall: LiveCallSlice): boolean {
  // While the page asks for the call under way, it only has the one that it showed last.
  const shown = livecall.get("call") ?? livecall.get("lastCall");
  if (isTalking(shown?.get("status"), shown?.get("followupCallStatus"))) return true;
  return Object.values(livecall.get("knownCalls")).some((stage) => TALKS.includes(stage));
}

/** A clinician for whom an assistant can write a case. */
export type Clinician = UserEntry;

type AssistantSearch = {
  keyword: string | null;
  results: Clinician[];
  selected: Clinician | null;
  loading: boolean;
};

/** The practice's most recent patients; `max` is how many were asked for. */
export type RecentPatients = {
  patients: { fullName?: string; dateOfBirth?: string; nhsNumber?: string; patient?: PdsPatient }[];
  count: number;
  max: number;
};

/** The case under way with a service. */
export type ActiveCase = CaseRecord &
  CaseFiles & {
    /** When specialists may be invited to the video call again, in milliseconds since the epoch. */
    nextInviteTime?: number;
  };

export type CommentedCase = CaseRecord & {
  /** Runs once the comment is saved or its dialog closed. */
  postUpdateCallback?: () => void;
};

/**
 * `copies`: their ids, by folder. `isUploaded`: to a case that was left, and not chosen from "My Files".
 * `isTeachingRefused`: whatever its patient has agreed to before.
 */
export type StagedFile = PatientFileRecord & {
  copies?: Record<string, Id>;
  isUploaded?: boolean;
  isTeachingRefused?: boolean;
};

export const copyIn = (file: Persistent<StagedFile>, folderId: Id | undefined): Id | undefined =>
  file.get("copies")?.get(String(folderId));

export type LiveCallState = {
  /** The new-case view is shown, with the wizard or the active case. */
  livecall: boolean;
  newCall: Persistent<NewCall>;
  /** How many cases were begun: what the wizard's first step holds is for the latest. */
  beginnings: number;
  call?: Persistent<ActiveCase> | null;
  /** The active case before another view took the screen. */
  lastCall?: Persistent<ActiveCase>;
  /** What the server said last of each call under way, by its id, also after the referrer has turned to another. */
  knownCalls: Readonly<Record<Id, ReturnType<typeof stageOf>>>;
  /** A sent case, shown over the wizard. */
  reviewCall: Persistent<CaseRecord> | null;
  commentCall?: Persistent<CommentedCase> | null;
  /** On which the referrer writes a learning note, also once another call has the screen. */
  reflectedCall?: Persistent<CaseRecord>;
  /** A further call has set that note aside, and its referrer has not paused in writing since. */
  isReflectionAside?: boolean;
  /** The case being built as it was before specialists were invited to a video call. */
  savedNewCaseStep?: Persistent<NewCall>;
  /** The phone's home screen stands in place of the wizard's first step. */
  mobileHome?: boolean;
  showUploadShareFiles: boolean;
  /** The timer that takes an undialled call back to the first step. */
  autoResetFunctionId: TimerId | null;
  /** Files chosen before the case exists, or for one that was left. */
  stagedFiles: List<Persistent<StagedFile>>;
  /** The services open to the practice. */
  services: List<Persistent<ServiceOffer>>;
  recentlyPatients: Persistent<RecentPatients>;
  assistantSearching: Persistent<AssistantSearch>;
  /** The patient's number in EMIS, when the case was started there. */
  emisInitiatedCase: string | false;
  systemOneInitiatedCase: boolean;
  /** Whom the GP system named, if the case was started in one. */
  startedFor?: string;
};

export type TimerId = ReturnType<typeof setTimeout>;

export type LiveCallSlice = MapOf<LiveCallState>;

/** Of every page on which a referrer's case is written. */
export type WritingState = CommonState & { livecall: LiveCallSlice };

export const INITIAL_ASSISTANT_SEARCH_STATE = persist<AssistantSearch>({
  keyword: null,
  results: [],
  selected: null,
  loading: false,
});

export const INITIAL_LIVECALL_STATE = mapOf<LiveCallState>({
  livecall: false,
  beginnings: 0,
  assistantSearching: INITIAL_ASSISTANT_SEARCH_STATE,
  newCall: persist<NewCall>({
    step: 1,
    signpostOutcomeId: null,
    folder: null,
    hospitals: [],
    saveByDraft: false,
    showPatientCreationModal: false,
    mode: 0,
  }),
  knownCalls: {},
  reviewCall: null,
  showUploadShareFiles: false,
  autoResetFunctionId: null,
  stagedFiles: List(),
  services: List(),
  recentlyPatients: persist<RecentPatients>({ patients: [], count: 0, max: 3 }),
  emisInitiatedCase: false,
  systemOneInitiatedCase: false,
});
