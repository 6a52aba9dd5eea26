import type { ReactElement } from "react";
import type { CaseRecord } from "../../records/cases/CaseRecord";
import type { PdsPatient } from "../../records/patients/PdsPatient";
import type { Dispatch } from "../../utils/store/buildActions";
import { persist } from "../../utils/store/persistent";
import { type OpenCase, OpenCaseUrgentMark } from "../cases/UrgentMark";
import { PatientBanner } from "./PatientBanner";
import { ServiceRow } from "./PatientBanner/ServiceRow";

type CasePatientBannerProps = {
  call: Pick<CaseRecord, "patient" | "department" | "pathway" | "triageHub"> & OpenCase;
  dispatch: Dispatch;
  /** The patient stands above it already. */
  hideTopSection?: boolean;
};

/** Who a sent case is about, and where it went; as long as it waits for an answer also whether that is urgent. */
export function CasePatientBanner({ call, dispatch, hideTopSection }: CasePatientBannerProps): ReactElement {
  const { patient, department, pathway, triageHub } = call;
  return (
    <div>
      {!hideTopSection && patient?.patientRecord && (
        <PatientBanner
          patient={persist<PdsPatient>({ ...patient.patientRecord, type: patient.type })}
          dispatch={dispatch}
          hideZone2
        />
      )}
      {department && (
        <ServiceRow service={department} pathway={pathway} triageHub={triageHub} compact>
          <OpenCaseUrgentMark call={call} />
        </ServiceRow>
      )}
    </div>
  );
}
