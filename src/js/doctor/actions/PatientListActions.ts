/*
 * Declares the store actions for a patient list: a search, a page of patients and a page of one
 * patient's cases. They carry data only, and nothing here asks a server. Results come in through
 * the two Fetched actions, whose payloads hold the offset and count beside the rows.
 */
import type { CaseListEntry } from "../../common/records/CaseRecord";
import type { PatientRecord } from "../../common/records/PatientRecord";
import type { PatientCaseFilter, PatientListType } from "../../common/reducers/patientList";
import { buildActions, SimpleAction } from "../../common/utils/buildActions";

/**
 * Every field may be left out, so an empty object is a valid search.
 */
type PatientSearch = { keyword?: string | null; training?: boolean; offset?: number; sort?: string; order?: boolean };

type PatientPage = { patients: PatientRecord[]; offset: number; count: number; order: boolean; sort: string };

type PatientCasesPage = {
  patient: PatientRecord;
  patientConsultations: CaseListEntry[];
  type: PatientListType;
  offset: number;
  count: number;
};

/** The referrer's patients. */
export const PatientListActions = buildActions({
  FetchPatients: SimpleAction<PatientSearch>(),
  FetchedPatients: SimpleAction<PatientPage>(),
  FetchPatient: SimpleAction<PatientCaseFilter>(),
  FetchedPatientConsultations: SimpleAction<PatientCasesPage>(),
  SearchingPatient: SimpleAction(),
  CancelSearchPatient: SimpleAction(),
});
