import { List, type MapOf } from "immutable";
import type { MessageListActions } from "../../doctor/actions/MessageListActions";
import type { PatientListActions } from "../../doctor/actions/PatientListActions";
import type { CaseListEntry } from "../records/cases/CaseRecord";
import type { PatientRecord } from "../records/patients/PatientRecord";
import type { Id } from "../records/people/UserRecord";
import { createReducer } from "../utils/store/createReducer";
import { mapOf, type Persistent, patch, persist } from "../utils/store/persistent";
import { markReport } from "./caseRows";
import { giveWay, type Views } from "./giveWay";

/** A rating or an opened row of the patient's cases goes to the list of calls or to that of written cases. */
export type PatientListType = "CALL" | "TEXT";

/** What the last request for a patient's cases asked for. */
export type PatientCaseFilter = {
  /** The patient's, not the record's. */
  id: Id;
  offset?: number;
  type?: PatientListType;
  caseType?: string;
  /** The address to record instead of the patient's own. */
  history?: string;
};

/** The record that is open, with one page of the patient's cases. */
export type OpenPatient = {
  record?: PatientRecord;
  consultations?: CaseListEntry[];
  type?: PatientListType;
  offset?: number;
  count?: number;
  max?: number;
};

export type PatientListState = {
  patients: List<Persistent<PatientRecord>>;
  patient: Persistent<OpenPatient>;
  /** One patient is shown instead of the list. */
  selectPatient: boolean;
  keyword: string | null;
  training: boolean | null;
  show: boolean;
  count: number;
  offset: number;
  max: number;
  sort: string;
  /** Ascending. */
  order: boolean;
  patientCaseFilter?: MapOf<PatientCaseFilter>;
};

const NOBODY = persist<OpenPatient>({});

export const INITIAL_PATIENTS_LIST_STATE = mapOf<PatientListState>({
  patients: List(),
  patient: NOBODY,
  selectPatient: false,
  keyword: null,
  training: null,
  show: false,
  count: 0,
  offset: 0,
  max: 10,
  sort: "fullName",
  order: true,
});

/** The practice's patients, as a list or one of them with their cases. */
export const patientList = createReducer(INITIAL_PATIENTS_LIST_STATE)
  .reactTo<typeof PatientListActions>({
    FetchPatients: (state, { keyword, training }) =>
      patch(state, { keyword: keyword || null, training: training ?? null }),
    FetchedPatients: (state, { patients, offset, count, order, sort }) =>
      patch(state, {
        patients: persist(patients),
        offset,
        count,
        order,
        sort,
        selectPatient: false,
        patient: NOBODY,
        show: true,
      }),
    FetchPatient: (state, request) =>
      state.update("patientCaseFilter", (filter) => (filter ? patch(filter, request) : mapOf(request))),
    FetchedPatientConsultations: (state, { patient, patientConsultations, type, offset, count }) =>
      patch(state, {
        patient: persist<OpenPatient>({
          consultations: patientConsultations,
          record: patient,
          type,
          offset,
          count,
          max: state.get("max"),
        }),
        selectPatient: true,
        show: true,
      }),
  })
  .reactTo<typeof MessageListActions>({
    MarkReportAsRead: (state, id) =>
      state.update("patient", (patient) => patient.update("consultations", (cases) => cases && markReport(cases, id))),
  })
  .reactTo<Views>(
    giveWay(
      (state) => patch(state, { show: false, selectPatient: false, patient: NOBODY }),
      ["FetchedPatients", "FetchedPatientConsultations"],
    ),
  )
  .build();
