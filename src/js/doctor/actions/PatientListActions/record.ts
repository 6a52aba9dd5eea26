/*
 * Opens one patient's record with a page of the patient's cases, fetches it again after a change
 * and saves edits to it. FetchPatient and RefetchPatientConsultations both end in showRecord,
 * which puts the answer in the store, keeps the record that is open or falls back to the patient
 * list. openPage reads from the store which patient, offset and case filter are shown, so a
 * handler can come back to the same page after a reply or a save.
 */
import { attempt, notCompleted } from "../../../common/actions/attempt";
import { loader } from "../../../common/actions/loader";
import { claimMainView } from "../../../common/actions/placeOnScreen";
import { UIActions } from "../../../common/actions/UIActions";
import type { CaseListEntry } from "../../../common/records/cases/CaseRecord";
import type { PatientRecord } from "../../../common/records/patients/PatientRecord";
import type { Id } from "../../../common/records/people/UserRecord";
import { isSameId } from "../../../common/reducers/caseRows";
import type { PatientCaseFilter, PatientListType } from "../../../common/reducers/patientList";
import { failureOf, http } from "../../../common/utils/server/http";
import { path } from "../../../common/utils/server/path";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import { plain } from "../../../common/utils/store/persistent";
import { html } from "../../../common/utils/texts/markup";
import type { DoctorState } from "../../store";
import { REPLY_FAILED } from "../../utils/replyFailed";
import { MessageListActions } from "../MessageListActions";
import { PatientListActions } from ".";

type PatientCasesPage = {
  patient: PatientRecord;
  patientConsultations: CaseListEntry[];
  type: PatientListType;
  offset: number;
  count: number;
};

/**
 * A page without gaps: FetchPatient or openPage has filled in the defaults before showRecord gets
 * it.
 */
type RecordPage = Required<Pick<PatientCaseFilter, "id" | "offset" | "type" | "caseType">>;

/** The record's own id and whatever fields were edited. */
type EditedRecord = { id: Id; [field: string]: unknown };

const REPLY_SENT = html`<p>Your reply has been sent successfully. We will let you know once the specialist replies.</p>`;

/** One patient's record, with a page of the patient's cases. */
export const recordHandlers = {
  async FetchPatient(context: HandlerContext<PatientCaseFilter>, request: PatientCaseFilter): Promise<void> {
    const { id, offset = 0, type = "CALL", caseType = "AllTypes", history } = request;
    // The caseType goes along even when the caller left it out. "AllTypes" then replaces the
    // choice made for an earlier patient, which openPage would otherwise read back from the
    // filter.
    context.dispatchMe({ ...request, caseType });
    // An address given as history wins; without one, id 7 leads to /patients/7.
    await showRecord(context, { id, offset, type, caseType }, { address: history ?? path`/patients/${id}` });
  },

  /** It takes the screen neither from what lies over it nor from what was asked for before. */
  async RefetchPatientConsultations(context: HandlerContext): Promise<void> {
    const page = openPage(context);
    // Reads the state anew at each call. It turns false when a live call or the learning zone
    // covers the record, or when another patient's record has been opened since the page was
    // taken.
    const isStillShown = (): boolean => {
      const state = context.currentState<DoctorState>();
      const isCovered = state.getIn(["livecall", "livecall"]) || state.getIn(["user", "learningZone"]);
      return !isCovered && isSameId(openPage(context)?.id, page?.id);
    };
    context.dispatchMe();
    // No address is passed on, so showRecord leaves the browser's history alone.
    if (page && isStillShown()) await showRecord(context, page, { isStillShown });
  },

  FetchedPatientConsultations: SimpleAction<PatientCasesPage>(),

  async RefreshPatient({ dispatch, dispatchMe }: HandlerContext, request: PatientCaseFilter): Promise<void> {
    const { FetchPatient } = PatientListActions.Actions;
    dispatchMe();
    await dispatch(FetchPatient(request));
  },

  /** `questions` is the JSON of a list of texts. Until the server has it, the reply stays as it was written. */
  async AddFurtherQuestion(context: HandlerContext, reply: { id: Id; questions: string }): Promise<void> {
    const { RefreshPatient } = PatientListActions.Actions;
    const { ShowAlert } = UIActions.Actions;
    // Taken before the post, so that the refresh goes to the record the reply was written in,
    // whatever is open by then.
    const page = openPage(context);
    context.dispatchMe();
    const answer = await attempt(
      context,
      () => http.post<{ success: boolean }>("/consultation/addAdditionalQuestions", reply),
      REPLY_FAILED,
    );
    // Leaving here skips HideFurtherQuestionModal, so the dialog stays open with its text after a
    // failure.
    if (!answer) return;
    await context.dispatch(ShowAlert(REPLY_SENT));
    context.dispatch(MessageListActions.Actions.HideFurtherQuestionModal());
    if (page) await context.dispatch(RefreshPatient(page));
  },

  /** Fails when the record was not saved, so that the edits stay. */
  async SavePatientRecord(context: HandlerContext, record: EditedRecord): Promise<void> {
    const { FetchPatient } = PatientListActions.Actions;
    const page = openPage(context);
    context.dispatchMe();
    const answer = await attempt(context, () => http.post("/patients/save", record), "Save patient record failure");
    // Only undefined counts as a failure; an empty but defined answer is a record saved. The error
    // rejects the dispatch, which is how the caller learns of it.
    if (answer === undefined) throw new Error("The patient record was not saved");
    if (page) await context.dispatch(FetchPatient(page));
  },
};

/** Whose record is open, and on which page of which cases. */
function openPage({ currentState }: Pick<HandlerContext, "currentState">): RecordPage | null {
  // The id is the patient's, one level inside the record, not the record's own: { id: 101,
  // patient: { id: 1 } } gives 1. Without it no record is open and the result is null.
  const list = currentState<DoctorState>().get("patientList");
  const open = list.get("patient");
  const id = open.getIn(["record", "patient", "id"]);
  // The case type comes from the filter and not from the open patient, because
  // FetchedPatientConsultations doesn't carry it.
  const caseType = list.getIn(["patientCaseFilter", "caseType"]) ?? "AllTypes";
  return id ? { id, offset: open.get("offset") ?? 0, type: open.get("type") ?? "CALL", caseType } : null;
}

type RecordAnswer = { patient: PatientRecord; cases: CaseListEntry[]; count: number };

const loadRecord = loader("patientRecord", { place: claimMainView });

/** A record that cannot be read leads back to the list; one that is open stays when only another page of its cases can't. */
async function showRecord(
  context: Pick<HandlerContext, "currentState" | "dispatch" | "updateHistory">,
  { type, ...page }: RecordPage,
  { address, isStillShown }: { address?: string; isStillShown?: () => boolean },
): Promise<void> {
  const { FetchedPatientConsultations, FetchPatients } = PatientListActions.Actions;
  const { currentState, dispatch } = context;
  const state = currentState<DoctorState>();
  // The type isn't sent to the server; it goes into the store beside the answer.
  const query = {
    ...page,
    // As in an address: what is asked for again is the same.
    id: String(page.id),
    max: state.getIn(["patientList", "max"]),
    practiceId: state.getIn(["user", "currentPracticeId"]),
  };
  await loadRecord(context, query, {
    isStillShown,
    // The id becomes part of the address, and the other fields go along as parameters.
    request: ({ id, ...fields }) => http.get<RecordAnswer>(path`/patients/consultations/${id}`, fields),
    // Failures come through here too, with the error as third argument and no patient.
    async show({ patient: fetched, cases: patientConsultations = [], count = 0 }, { id, offset }, error) {
      // A 404 says that the record doesn't exist, so the open copy isn't used either, even for the
      // same patient. After another failure, the open record may stand in if it is the one asked
      // for.
      const isOpen = isSameId(openPage(context)?.id, id) && failureOf(error).status !== 404;
      const open = isOpen ? currentState<DoctorState>().getIn(["patientList", "patient", "record"]) : undefined;
      const patient = fetched ?? plain<PatientRecord>(open);
      if (patient) {
        dispatch(FetchedPatientConsultations({ patient, patientConsultations, type, offset, count }));
        if (address) await context.updateHistory(address);
        return;
      }
      // There may be no text to show; the list is then opened without an alert.
      const text = notOpened(error);
      if (text) dispatch(UIActions.Actions.ShowAlert(text));
      // The empty search keeps the list's sort and order but starts at offset 0 without a keyword.
      await dispatch(FetchPatients({}));
    },
  });
}

/**
 * Only a 404 gets words of its own; the rest is left to notCompleted, which may give nothing.
 */
function notOpened(error: unknown): string | undefined {
  return failureOf(error).status === 404 ? "The patient record does not exist" : notCompleted(error);
}
