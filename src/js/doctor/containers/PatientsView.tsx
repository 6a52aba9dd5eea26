/*
 * Shows either the list of patients or the record of one, depending on selectPatient in the store.
 * Toggling a row fetches that patient, and the view follows once the store says that one is
 * selected. Filters, paging and ratings likewise go out as actions and return as new props. Both
 * halves share the breadcrumb from trail and the same way to begin a case.
 */
import type { ReactElement, Ref } from "react";
import { UserActions } from "../../common/actions/UserActions";
import { laterPanel } from "../../common/components/lists/laterPanel";
import type { StoreProps } from "../../common/immutable-store";
import type { PatientRecord } from "../../common/records/patients/PatientRecord";
import { loadOf } from "../../common/reducers/loads";
import type { Dispatch } from "../../common/utils/store/buildActions";
import type { Persistent } from "../../common/utils/store/persistent";
import { CallListActions } from "../actions/CallListActions";
import { LiveCallActions } from "../actions/LiveCallActions";
import { MessageListActions } from "../actions/MessageListActions";
import { PatientListActions } from "../actions/PatientListActions";
import { NavigationBreadcrumb, type NaviItem } from "../components/frame/NavigationBreadcrumb";
import type { DoctorState } from "../store";
import { favouritesOf } from "../utils/favouritesOf";
import { sectionsOf } from "./sections";

const { Cancel, ResendExpiredQuestion, StartCaseFor } = LiveCallActions.Actions;
const { ReadReport, RetractConsultation } = MessageListActions.Actions;
const { ComposeLetter } = UserActions.Actions;
const { FetchPatient, FetchPatients, RefreshPatients } = PatientListActions.Actions;

const DoctorPatientPanel = laterPanel(
  async () => (await import("../components/patients/DoctorPatientPanel")).DoctorPatientPanel,
);
const DoctorPatientRecordPanel = laterPanel(
  async () => (await import("../components/patients/DoctorPatientRecordPanel")).DoctorPatientRecordPanel,
);

/** With it the sidebar clears the search for patients. */
export type PatientSearchBox = Ref<{ _clearSearchBox: () => void }> | undefined;

/**
 * The ref is handed on to the list's panel only, so it is not attached while a single patient's
 * record is open.
 */
type PatientsViewProps = StoreProps<DoctorState> & { searchBox: PatientSearchBox };

/** The practice's patients, or one of them with their cases. */
export function PatientsView({ store, dispatch, searchBox }: PatientsViewProps): ReactElement {
  const list = store.get("patientList");
  const user = store.get("user");
  // The case in progress has to be cancelled first. If that yields a falsy result, nothing is
  // started and the present case stays as it is.
  const createCase = async (nhsNumber: string): Promise<void> => {
    if (await dispatch(Cancel())) await dispatch(StartCaseFor({ nhsNumber }));
  };

  // From here on the two halves exclude each other: the record is drawn only when a patient has
  // been selected.
  if (!list.get("selectPatient")) {
    // A toggled row asks for the patient's calls of all case types, which is the starting filter
    // of the record. For a letter, the text and the type are set after the spread, so they replace
    // any values that the panel has sent along.
    return (
      <>
        <NavigationBreadcrumb spaced naviItems={trail(dispatch)} />
        <DoctorPatientPanel
          patients={list.get("patients")}
          load={loadOf(store, "patients")}
          keyword={list.get("keyword")}
          training={list.get("training")}
          offset={list.get("offset")}
          max={list.get("max")}
          count={list.get("count")}
          sort={list.get("sort")}
          order={list.get("order")}
          ref={searchBox}
          user={user}
          dispatch={dispatch}
          onFetch={(search) => dispatch(FetchPatients(search))}
          onRefresh={() => dispatch(RefreshPatients())}
          onToggledRow={(row) =>
            dispatch(FetchPatient({ id: row.getIn(["patient", "id"]), type: "CALL", caseType: "AllTypes" }))
          }
          onCreateCase={createCase}
          onSendLetter={(letter) => dispatch(ComposeLetter({ ...letter, text: "", correspondenceType: "EMAIL" }))}
        />
      </>
    );
  }

  const patient = list.get("patient");
  // Paging takes the case type from the filter in the store, so the next page belongs to the same
  // selection. Without it, a move to another offset would lose that choice. The type of case comes
  // from the panel.
  return (
    <>
      <NavigationBreadcrumb spaced naviItems={trail(dispatch, { path: patientLabel(patient.get("record")) })} />
      <DoctorPatientRecordPanel
        patient={patient}
        load={loadOf(store, "patientRecord")}
        patientCaseFilter={list.get("patientCaseFilter")}
        user={user}
        dispatch={dispatch}
        {...favouritesOf(dispatch)}
        onShowFavourites={sectionsOf(dispatch).openSpecialists}
        onCreateCase={createCase}
        onChangeType={(filter) => dispatch(FetchPatient(filter))}
        onFetchAtOffset={(id, offset, type) =>
          dispatch(FetchPatient({ id, offset, type, caseType: list.getIn(["patientCaseFilter", "caseType"]) }))
        }
        onRateCase={(id, rating, type) => {
          // Calls and messages have a RateCase action each. Only "CALL" picks the one for calls;
          // any other type, a missing one included, goes to the message list.
          const { RateCase } = type === "CALL" ? CallListActions.Actions : MessageListActions.Actions;
          return dispatch(RateCase({ id, rating }));
        }}
        onReadReport={(call) => dispatch(ReadReport(call))}
        onShowExpiredQuestion={(id) => id && dispatch(ResendExpiredQuestion(id))}
        onRetractConsultation={(id) => dispatch(RetractConsultation(id))}
      />
    </>
  );
}

/**
 * Without a patient the trail ends at Patients. With one it reads, for instance, Home, Patients,
 * Ann Bell, and the last entry has no click handler because it is the place already open.
 */
function trail(dispatch: Dispatch, patient?: NaviItem): NaviItem {
  const { openHome, openPatients } = sectionsOf(dispatch);
  const patients = { path: "Patients", onClick: openPatients, child: patient };
  return { path: "Home", onClick: openHome, child: patients };
}

/** Somebody without a name or a verified number stays unnamed. */
function patientLabel(record: Persistent<PatientRecord> | undefined): string {
  // Stays undefined when there is no record yet; the filter below drops it, and the label is an
  // empty string.
  const name = record?.get("fullName");
  // The type is read from the patient nested in the record. If any part of that path is missing,
  // the comparison is false and the number is left out.
  const isVerified = record?.getIn(["patient", "type"]) === "Verified";
  // Named "Ann Bell" and verified with number 123, the label is "Ann Bell: 123"; unverified it is
  // "Ann Bell". With "<Not Entered>" as the name, a verified patient shows as "123" and an
  // unverified one as an empty string. Filtering before joining keeps a lone colon from appearing.
  return [name !== "<Not Entered>" && name, isVerified && record?.get("nhsNumber")].filter(Boolean).join(": ");
}
