/*
 * Turns the case being written, as the store holds it, into the fields of the requests that save
 * or send it. Each builder first makes a plain object of the case and then picks from it, so none
 * of them changes the store. What several requests share comes from `choiceFields` and `gpSystem`;
 * the builder for a case with its folder extends the one for a new case.
 */
import type { MapOf } from "immutable";
import type { StoreProps } from "../../common/immutable-store";
import type { NewCall } from "../../common/records/cases/NewCall";
import type { ReferralForm } from "../../common/records/forms/ReferralForm";
import type { Id } from "../../common/records/people/UserRecord";
import { isApp } from "../../common/utils/screen/device";
import { APP_VERSION } from "../../common/utils/server/settings";
import { plain } from "../../common/utils/store/persistent";
import type { WritingState } from "../reducers/livecall/LiveCallState";
import type { DoctorState } from "../store";

/** What the referrer wants done with the case. */
export type CaseRequest = {
  draft: boolean;
  requiresSecretarialReview?: boolean;
  requiresDoctorReview?: boolean;
  consultationBookingId?: Id;
};

/**
 * The writing part is enough for a draft. The builders of new cases also read the user and the
 * chosen doctor, and therefore ask for the whole doctor's state.
 */
type State = StoreProps<WritingState>["store"];

const builtCase = (state: State): NewCall => plain<NewCall>(state.get("livecall").get("newCall"));

/** One JSON text for each field, with its id and its answer. */
export function answersOn(form: ReferralForm | null | undefined): string[] {
  // A field with id 11 and the value "Itching" becomes {"id":11,"value":"Itching"}. An undefined
  // value is dropped by `JSON.stringify`, which leaves {"id":11}. Without a form the list is
  // empty.
  return (form?.fields ?? []).map(({ id, value }) => JSON.stringify({ id, value }));
}

/**
 * Only a missing list becomes null; an empty one is sent as "[]".
 */
export const asJson = (list: unknown): string | null => (list ? JSON.stringify(list) : null);

/** The earlier cases that are ticked, on whichever page. */
const sharedCases = ({ sharedCaseIds }: NewCall): Id[] => sharedCaseIds ?? [];

function gpSystem(state: State) {
  const livecall = state.get("livecall");
  // The store keeps the patient's number under this name, not a flag. It is sent both as it is
  // and, turned into a boolean, as the sign that the case began there.
  const emisPatientNumber = livecall.get("emisInitiatedCase");
  return {
    emisInitiatedCase: Boolean(emisPatientNumber),
    emisPatientNumber,
    systemOneInitiatedCase: livecall.get("systemOneInitiatedCase"),
  };
}

/** A draft that the server has already. */
export function draftFields(state: State, { requiresSecretarialReview }: Partial<CaseRequest> = {}) {
  const newCall = builtCase(state);
  // Speciality, pathway, triage hub and patient are not among these fields, so a change to one of
  // them does not reach the server by this way.
  return {
    id: newCall.id,
    inputForms: answersOn(newCall.inputForm),
    prescreenForms: answersOn(newCall.prescreenForm),
    sharedConsultations: sharedCases(newCall),
    transcriptions: newCall.transcriptions ?? [],
    requiresSecretarialReview,
    summaryMailbox: newCall.summaryMailbox,
    summaryDecision: newCall.summaryDecision,
    sendReportToPatientViaSms: newCall.sendReportToPatientViaSms,
    ...gpSystem(state),
  };
}

/** A case that the server does not have yet. */
export function newCaseFields(state: MapOf<DoctorState>, request: CaseRequest) {
  const newCall = builtCase(state);
  // No id is sent, as the server has yet to give one. Without a folder the list of shared files is
  // empty, and a case that replies to no call sends null for it.
  return {
    ...choiceFields(newCall),
    patientFolderId: newCall.folder?.id,
    question: [],
    sharedFiles: newCall.folder?.files?.map(({ id }) => id) ?? [],
    sharedConsultations: sharedCases(newCall),
    consultationBookingId: request.consultationBookingId,
    practiceId: state.getIn(["user", "currentPracticeId"]),
    reasonOfCall: newCall.reasonOfCall,
    replyCallId: newCall.replyCall?.id ?? null,
    draft: request.draft,
    requiresSecretarialReview: request.requiresSecretarialReview,
    ...gpSystem(state),
    appVersionId: APP_VERSION,
    isApp: isApp(),
  };
}

/** With its folder and the first page of earlier cases in one answer. */
export function newCaseWithFolderFields(state: MapOf<DoctorState>, request: CaseRequest) {
  const newCall = builtCase(state);
  // A doctor is assigned only if an assistant has selected one; otherwise 0 is sent. Offset 0 and
  // max 10 ask for the first ten earlier cases.
  return {
    ...newCaseFields(state, request),
    referralId: null,
    assignDoctorId: state.getIn(["livecall", "assistantSearching", "selected"])?.get("id") ?? 0,
    offset: 0,
    max: 10,
    externalHospitalEmails: asJson(newCall.externalHospitalEmails),
  };
}

/** A patient's questionnaire that becomes a case. */
export function questionCaseFields(state: MapOf<DoctorState>) {
  const newCall = builtCase(state);
  // Unlike a new case it has an id already. The folder, shared cases and patient record system are
  // not sent.
  return {
    id: newCall.id,
    ...choiceFields(newCall),
    externalHospitalEmails: asJson(newCall.externalHospitalEmails),
  };
}

/**
 * What was chosen and answered for the case, whether it is new or comes from a questionnaire. A
 * field added here goes out with all three requests that are built on it.
 */
function choiceFields(newCall: NewCall) {
  return {
    specialityId: newCall.specialityId,
    nhsNumber: newCall.patient?.nhsNumber,
    pathwayId: newCall.pathwayId,
    triageHubId: newCall.triageHubId,
    type: "TEXT",
    inputForms: answersOn(newCall.inputForm),
    prescreenForms: answersOn(newCall.prescreenForm),
    pathwaySelectionReason: newCall.pathwaySelectionReason,
    transcriptions: newCall.transcriptions ?? [],
    summaryMailbox: newCall.summaryMailbox,
    summaryDecision: newCall.summaryDecision,
    optionalSummaryDecisions: asJson(newCall.optionalSummaryDecisions),
    selectedSendToPracticeId: newCall.selectedSendToPracticeId,
    sendReportToPatientViaSms: newCall.sendReportToPatientViaSms,
  };
}
