import type { List } from "immutable";
import type { FoundPatient, PatientCreation } from "../../../common/records/NewCall";
import type { PatientFileRecord } from "../../../common/records/PatientFolderRecord";
import type { Id } from "../../../common/records/UserRecord";
import { SimpleAction } from "../../../common/utils/buildActions";
import type { Persistent } from "../../../common/utils/persistent";
import type { Clinician } from "../../reducers/livecall/LiveCallState";

/** Whom the case is about, and for which clinician an assistant writes it. */
export const patientHandlers = {
  EnteredNHSNumber: SimpleAction<string>(),
  EnteredStepNHSNumber: SimpleAction<string>(),
  FetchedNHSNumberDetail: SimpleAction<FoundPatient>(),
  ShowPatientCreationModal: SimpleAction<PatientCreation>(),
  TogglePatientConsent: SimpleAction<{ show: boolean; viewMode?: boolean }>(),
  AcceptPatientConsent: SimpleAction(),

  StageFiles: SimpleAction<List<Persistent<PatientFileRecord>>>(),
  /** The patient's number in EMIS, when the case was started there. */
  StageEmisCase: SimpleAction<string | false | undefined>(),
  StageSystemOneCase: SimpleAction<boolean | undefined>(),
  /** What a referral from outside already answers. */
  FetchedFormData: SimpleAction<{ formData: Record<string, unknown>; referralId: Id }>(),

  SearchForDoctors: SimpleAction<{ keyword: string }>(),
  SearchedDoctors: SimpleAction<{ items: Clinician[] }>(),
  ResetSearchResult: SimpleAction(),
  SelectDoctorToAssistant: SimpleAction<Clinician | null>(),
  ToggleRecheckAssistantModal: SimpleAction<boolean>(),
};
