import { Button } from "antd";
import type { MapOf } from "immutable";
import type { ReactElement } from "react";
import { CollapsiblePanel } from "../../../../common/components/CollapsiblePanel";
import { MaterialIcon } from "../../../../common/components/MaterialIcon";
import { PatientFolder } from "../../../../common/components/PatientFolder";
import type { StoreProps } from "../../../../common/immutable-store";
import type { CaseRecord } from "../../../../common/records/CaseRecord";
import type { NewCall } from "../../../../common/records/NewCall";
import type { UserState } from "../../../../common/reducers/user";
import type { Dispatch } from "../../../../common/utils/buildActions";
import type { Persistent } from "../../../../common/utils/persistent";
import { CaseNews } from "../../../components/ActiveCasePanel/CaseNews";
import { PreviousCases, type PreviousCasesHandlers } from "../../../components/PreviousCases";
import type { DoctorState } from "../../../store";
import type { CaseFolderHandlers } from "../../../utils/caseFolderHandlers";
import { imageLabels } from "../../../utils/chosenService";
import { hasProgress } from "../../../utils/hasProgress";
import livecall from "../livecall.module.css";
import { PatientClinicalRecord } from "../PatientClinicalRecord";
import { CallPanel } from "./CallPanel";
import { CommunityServicesNotice } from "./CommunityServicesNotice";
import classes from "./VornalixCallStepFour.module.css";

type VornalixCallStepFourProps = CaseFolderHandlers &
  PreviousCasesHandlers & {
    newCall: Persistent<NewCall>;
    /** The case as it waits for being dialled. */
    pendingCall: Persistent<CaseRecord>;
    store: StoreProps<DoctorState>["store"];
    user: MapOf<UserState>;
    dispatch: Dispatch;
    /** Calls can be placed from the browser. */
    supportsVoIP: boolean;
    onMakeVoIPCall: () => void;
    onInterruptCall: () => void;
    onBack: () => void;
    onBackBookingCalls: () => void;
  };

/** The wizard's fourth step: the case exists, and the referrer calls the service. */
export function VornalixCallStepFour(props: VornalixCallStepFourProps): ReactElement {
  const { newCall, pendingCall, store, onBack, onBackBookingCalls, onInterruptCall } = props;
  if (pendingCall.get("callback")) return <CallbackArranged onCancel={onInterruptCall} />;

  const isCommunityService = newCall.get("triageHubName")?.toLowerCase() === "community services";
  return (
    <div className={livecall.caseStep}>
      <section className={livecall.optionCard}>
        {isCommunityService ? <CommunityServicesNotice /> : <CallPanel {...props} />}
      </section>
      <CollapsiblePanel header="Attach Files" collapsible defaultExpanded>
        <PatientFolder
          {...props}
          folder={newCall.get("folder")}
          mode="doctor"
          showLightbox={newCall.get("showLightbox")}
          prompt="Upload any images, videos, or documents you'd like to share with the specialist"
          imageClassifications={imageLabels(newCall)}
          noBorder
        />
      </CollapsiblePanel>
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
    </div>
  );
}

function CallbackArranged({ onCancel }: { onCancel: () => void }): ReactElement {
  return (
    <div className={classes.connecting}>
      <CaseNews icon="ring_volume" title="Call Back has been arranged.">
        <p>Please be ready to answer.</p>
      </CaseNews>
      <Button danger onClick={onCancel}>
        Cancel Call
      </Button>
    </div>
  );
}
