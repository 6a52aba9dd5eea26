/*
 * Lays out what surrounds a call that is about to start: attaching files, the patient's clinical
 * record, earlier cases and the way back. Files and image labels come from the new call, while the
 * patient, practice, department and earlier cases come from the pending case. The whole set of
 * props is spread into the file and case sections, so handlers that they need must be part of the
 * props type.
 */
import { Button } from "antd";
import type { MapOf } from "immutable";
import type { ReactElement } from "react";
import { MaterialIcon } from "../../../common/components/controls/MaterialIcon";
import type { StoreProps } from "../../../common/immutable-store";
import type { CaseRecord } from "../../../common/records/cases/CaseRecord";
import type { NewCall } from "../../../common/records/cases/NewCall";
import type { UserState } from "../../../common/reducers/user";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import type { Persistent } from "../../../common/utils/store/persistent";
import { PatientClinicalRecord } from "../../newVersion/component/PatientClinicalRecord";
import type { DoctorState } from "../../store";
import type { CaseFolderHandlers } from "../../utils/caseFolderHandlers";
import { imageLabels } from "../../utils/chosenService";
import { hasProgress } from "../../utils/hasProgress";
import { PreviousCases, type PreviousCasesHandlers } from "../cases/PreviousCases";
import { AttachFiles } from "../files/AttachFiles";

export type CallPreparationsProps = CaseFolderHandlers &
  PreviousCasesHandlers & {
    /**
     * Holds the files, and its "isBookingCall" decides which way Back leads.
     */
    newCall: Persistent<NewCall>;
    /** The case as it waits for its call. */
    pendingCall: Persistent<CaseRecord>;
    /**
     * Read here for the progress list: Back is disabled while that shows progress.
     */
    store: StoreProps<DoctorState>["store"];
    /**
     * Like dispatch, this isn't read here but reaches the children through the spread props.
     */
    user: MapOf<UserState>;
    dispatch: Dispatch;
    onBack: () => void;
    /**
     * Takes the place of onBack when the call came from a booking.
     */
    onBackBookingCalls: () => void;
  };

/** What the referrer can do before the call begins: share files and earlier cases, read the record, go back. */
export function CallPreparations(props: CallPreparationsProps & { prompt?: string }): ReactElement {
  const { newCall, pendingCall, store, prompt, onBack, onBackBookingCalls } = props;
  return (
    <>
      <AttachFiles {...props} holder={newCall} prompt={prompt} imageClassifications={imageLabels(newCall)} />
      <PatientClinicalRecord
        patientRecordId={pendingCall.getIn(["patient", "patientRecord", "id"])}
        practiceId={pendingCall.get("practiceId")}
        checkHospitalDepartmentId={pendingCall.get("departmentId")}
      />
      <PreviousCases
        {...props}
        page={pendingCall.get("previousConsultations")}
        path={["newCall", "pendingCall", "previousConsultations", "cases"]}
      />
      <Button
        size="large"
        icon={<MaterialIcon name="chevron_left" />}
        disabled={hasProgress(store.get("ui").get("progressList"))}
        onClick={newCall.get("isBookingCall") ? onBackBookingCalls : onBack}
      >
        Back
      </Button>
    </>
  );
}
