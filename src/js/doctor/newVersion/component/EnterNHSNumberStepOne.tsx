/*
 * Shows the search for a patient and, over it, the dialog that the store calls for: one to confirm
 * a patient who was found, one to create a record. What the user enters goes up through the
 * handlers, and the outcome comes back in `newCall`, whose fields open the dialogs. The component
 * holds no state of its own, so a dialog closes when the store no longer holds its value.
 */
import type { ComponentProps, ReactElement } from "react";
import { ScreenHeading } from "../../../common/components/frame/ScreenHeading";
import type { StoreProps } from "../../../common/immutable-store";
import type { FoundPatient, NewCall } from "../../../common/records/cases/NewCall";
import type { NewPatientDetails } from "../../../common/records/patients/NewPatientDetails";
import { later } from "../../../common/utils/pages/later";
import { isPhoneDevices } from "../../../common/utils/screen/device";
import { currentPractice, type SignedInUser } from "../../../common/utils/session/currentOrganisation";
import { type Persistent, plain } from "../../../common/utils/store/persistent";
import type { PatientDetailConfirmationModal as ConfirmationModal } from "../../components/PatientDetailConfirmationModal";
import type { DoctorState } from "../../store";
import livecall from "./livecall.module.css";
import { OpenServiceDetails } from "./OpenServiceDetails";
import type { PatientRecordCreationModal as CreationModal } from "./PatientRecordCreationModal";
import { PatientStepDrawer } from "./PatientStepDrawer";
import { SearchPatientTabsPanel } from "./SearchPatientTabsPanel";

/**
 * Both dialogs are loaded apart from this module. Their imports above are for types alone and
 * vanish when compiled, so they do not pull the dialogs in.
 */
const PatientDetailConfirmationModal = later(
  async () => (await import("../../components/PatientDetailConfirmationModal")).PatientDetailConfirmationModal,
);
const PatientRecordCreationModal = later(
  async () => (await import("./PatientRecordCreationModal")).PatientRecordCreationModal,
);

type EnterNHSNumberStepOneProps = StoreProps<DoctorState> & {
  newCall: Persistent<NewCall>;
  user: SignedInUser;
  busy: boolean;
  /** The callback hears that the national register can't be reached. */
  getNHSNumberDetail: (nhsNumber: string, onPdsApiError?: () => void) => void;
  onSelectingPatient: (patient: { nhsNumber: string }) => void;
  /**
   * Taken from the dialog's own props, so a change to its signature shows up here as a type error.
   */
  onNHSNumberEntered: ComponentProps<typeof ConfirmationModal>["onConfirm"];
  onCancel: () => void;
  onCreatePatientRecord: (details: NewPatientDetails) => void;
  getPatientDetailsByNHSNumber: ComponentProps<typeof CreationModal>["onGetPatientDetailsByNHSNumber"];
};

/** The wizard's first step: whom the case is about. */
export function EnterNHSNumberStepOne({
  newCall,
  user,
  busy,
  store,
  dispatch,
  getNHSNumberDetail,
  onSelectingPatient,
  onNHSNumberEntered,
  onCancel,
  onCreatePatientRecord,
  getPatientDetailsByNHSNumber,
}: EnterNHSNumberStepOneProps): ReactElement {
  const onPhone = isPhoneDevices();
  // Despite its name this holds the patient to be confirmed, not a flag. The next field likewise
  // holds the initial value for the creation form.
  const patient = newCall.get("showPatientDetailConfirmationModal");
  const creation = newCall.get("showPatientCreationModal");
  // The wrapper drops whatever a dialog passes along. The wizard's `onCancel` takes `wasAsked`
  // first, and a click event in its place would count as a yes.
  const shared = { busy, dispatch, onCancel: () => onCancel() };

  // The search panel is keyed by `beginnings`: when that changes, React mounts a new panel, so
  // nothing held in the old one's state carries over.
  return (
    <>
      <ScreenHeading level="h2" className={livecall.stepTitle}>
        Search for the patient
      </ScreenHeading>
      <SearchPatientTabsPanel
        key={store.get("livecall").get("beginnings")}
        defaultSearchType={currentPractice(user)?.get("searchByDetails") ? "details" : "number"}
        store={store}
        dispatch={dispatch}
        getPatientByNHSNumber={getNHSNumberDetail}
        onSelectPatient={onSelectingPatient}
      />
      <OpenServiceDetails services={store.get("livecall").get("services")} dispatch={dispatch} />
      {patient && (
        <PatientDetailConfirmationModal
          {...shared}
          patient={plain<FoundPatient>(patient)}
          user={user}
          store={store}
          consent
          onConfirm={onNHSNumberEntered}
        />
      )}
      {creation && (
        <PatientRecordCreationModal
          {...shared}
          nhsNumber={newCall.get("nhsNumber")}
          initialValue={creation}
          onSubmit={onCreatePatientRecord}
          onGetPatientDetailsByNHSNumber={getPatientDetailsByNHSNumber}
        />
      )}
      {!onPhone && <PatientStepDrawer store={store} dispatch={dispatch} />}
    </>
  );
}
