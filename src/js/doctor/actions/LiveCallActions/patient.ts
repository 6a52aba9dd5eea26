import type { List } from "immutable";
import { attempt, isToldByThePage, quietly } from "../../../common/actions/attempt";
import { UIActions } from "../../../common/actions/UIActions";
import { UserActions } from "../../../common/actions/UserActions";
import { behind } from "../../../common/actions/whileBusy";
import type { FoundPatient, PatientCreation } from "../../../common/records/cases/NewCall";
import type { PatientDetailAnswer } from "../../../common/records/patients/PatientDetailAnswer";
import type { PdsPatient } from "../../../common/records/patients/PdsPatient";
import type { Id } from "../../../common/records/people/UserRecord";
import { failureOf, http } from "../../../common/utils/server/http";
import { path } from "../../../common/utils/server/path";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import type { Persistent } from "../../../common/utils/store/persistent";
import { html, type Markup } from "../../../common/utils/texts/markup";
import type { StagedFile } from "../../reducers/livecall/LiveCallState";
import { claimSearch, claimWizard } from "../caseInWizard";
import { onFetchedPatientResponse, type PatientLookUp } from "../patientAnswer";
import { LiveCallActions } from ".";

/** The number that the case is about from now on, with what the GP system says that it was started from. */
type EnteredPatient = Pick<PatientLookUp, "nhsNumber" | "emisInitiatedCase" | "systemOneInitiatedCase">;

type Context = Pick<HandlerContext, "currentState" | "dispatch">;

/** Whom the case is about. */
export const patientHandlers = {
  EnteredNHSNumber: enterNumber,
  /** From the wizard's own first step. */
  EnteredStepNHSNumber: enterNumber,

  async FetchNHSNumberDetailByWizard(context: HandlerContext<PatientLookUp>, search: PatientLookUp): Promise<void> {
    const { emisInitiatedCase, systemOneInitiatedCase } = search;
    context.dispatchMe(search);
    context.dispatch(LiveCallActions.Actions.SelectDoctorToAssistant(null));
    await confirmFound(context, search, { emisInitiatedCase, systemOneInitiatedCase, noShowConsent: true });
  },

  /** For a case that begins outside the wizard's first step: the confirmation asks for consent. */
  async FetchNHSNumberDetail(context: HandlerContext<PatientLookUp>, search: PatientLookUp): Promise<void> {
    context.dispatchMe(search);
    await confirmFound(context, search, {});
  },

  /** For somebody who was chosen by name already, here or in the GP system: only what speaks against a case is told. */
  async StartCaseFor(context: HandlerContext<PatientLookUp>, chosen: PatientLookUp): Promise<void> {
    const { EnteredNHSNumber } = LiveCallActions.Actions;
    context.dispatchMe(chosen);
    await lookUp(context, chosen, ({ nhsNumber }) => context.dispatch(EnteredNHSNumber({ ...chosen, nhsNumber })));
  },

  FetchedNHSNumberDetail: SimpleAction<FoundPatient>(),
  /** Whoever records a patient by hand waits for no other one any more. */
  ShowPatientCreationModal({ dispatchMe }: HandlerContext<PatientCreation>, request: PatientCreation): void {
    claimWizard();
    dispatchMe(request);
  },

  TogglePatientConsent: SimpleAction<{ show: boolean; viewMode?: boolean }>(),

  async AcceptPatientConsent({ dispatch, dispatchMe }: HandlerContext): Promise<void> {
    dispatchMe();
    await dispatch(LiveCallActions.Actions.FetchSpecialities());
  },

  async AcceptHospitalPatientConsent({ dispatch, dispatchMe }: HandlerContext): Promise<void> {
    dispatchMe();
    await dispatch(LiveCallActions.Actions.FetchHospitalSpecialities());
  },

  StageFiles: SimpleAction<List<Persistent<StagedFile>>>(),
  /** The patient's number in EMIS, when the case was started there. */
  StageEmisCase: SimpleAction<string | false | null | undefined>(),
  StageSystemOneCase: SimpleAction<boolean | undefined>(),

  /** Changed key data of the patient counts as known from now on; nobody waits for it. */
  AcceptPatientKeyValueChange(context: HandlerContext, id: Id): void {
    context.dispatchMe();
    quietly(behind(context), () => http.post(path`/patients/confirmPatientKeyValueChange/${id}`));
  },

  AcceptPatientKeyValueChangeAndResetSearchResult({ dispatch, dispatchMe }: HandlerContext, id: Id): void {
    const { AcceptPatientKeyValueChange, ResetSearchResult } = LiveCallActions.Actions;
    dispatchMe();
    dispatch(AcceptPatientKeyValueChange(id));
    dispatch(ResetSearchResult());
  },

  /** A case is started from files that belong to a patient record. */
  async VerifyGPPatientRecord(
    context: HandlerContext,
    record: { nhsNumber: string; filePatientRecordId: Id },
  ): Promise<void> {
    const practiceId = context.currentState().getIn(["user", "currentPracticeId"]);
    await quietly(context, () => http.post("/patients/verifyGPPatientRecord", { ...record, practiceId }));
  },
};

/** Tells whether the services open to the patient have come. */
async function enterNumber(context: HandlerContext<string>, patient: EnteredPatient): Promise<boolean> {
  const { FetchedHospitals, FetchHospitalSpecialities, StageEmisCase, StageSystemOneCase } = LiveCallActions.Actions;
  const { dispatch, dispatchMe } = context;
  claimWizard();
  dispatch(StageEmisCase(patient.emisInitiatedCase));
  dispatch(StageSystemOneCase(patient.systemOneInitiatedCase));
  dispatchMe(patient.nhsNumber);
  dispatch(UIActions.Actions.HideSidebar());
  return dispatch(FetchHospitalSpecialities({ callback: () => dispatch(FetchedHospitals()) }));
}

/** The referrer confirms the patient. What belongs to this one is kept only once they are found. */
function confirmFound(context: Context, search: PatientLookUp, marks: Partial<FoundPatient>): Promise<void> {
  const { FetchedFormData, FetchedNHSNumberDetail, StageFiles } = LiveCallActions.Actions;
  const { dispatch } = context;
  return lookUp(context, search, (patient) => {
    dispatch(FetchedNHSNumberDetail({ ...patient, ...marks }));
    if (search.stagedFiles?.size) dispatch(StageFiles(search.stagedFiles));
    if (search.referral) dispatch(FetchedFormData(search.referral));
  });
}

async function lookUp(
  context: Context,
  search: PatientLookUp,
  onFound: (patient: PdsPatient & { nhsNumber: string }) => void,
): Promise<void> {
  const { SearchBusy, SearchNotBusy } = UIActions.Actions;
  const { currentState, dispatch } = context;
  const isLatest = claimWizard();
  const isLatestSearch = claimSearch();

  dispatch(SearchBusy());
  const fetched = await attempt(
    context,
    async () => {
      // Without the user's practice the server would refuse it.
      while (!currentState().getIn(["user", "id"])) await dispatch(UserActions.Actions.RefreshUser());
      const practiceId = currentState().getIn(["user", "currentPracticeId"]);
      const fields = { nhsNumber: search.nhsNumber, practiceId };
      return { answer: await http.get<PatientDetailAnswer>("/consultation/patientDetail", fields) };
    },
    (error) => (isLatest() ? lookUpFailed(error) : undefined),
  );
  if (isLatestSearch()) dispatch(SearchNotBusy());
  if (!fetched || !isLatest()) return;

  await onFetchedPatientResponse(
    context,
    fetched.answer,
    (patient) => {
      if (isLatest()) onFound({ ...patient, nhsNumber: patient.nhsNumber ?? search.nhsNumber });
    },
    search,
  );
}

function lookUpFailed(error: unknown): Markup | undefined {
  if (isToldByThePage(error)) return undefined;
  return html`<p class="text-center">There was an unexpected error retrieving patient data (${failureOf(error).status}). Please check your network connection.</p>`;
}
