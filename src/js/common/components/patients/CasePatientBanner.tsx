import type { ReactElement } from "react";
import type { CaseRecord } from "../../records/cases/CaseRecord";
import type { PdsPatient } from "../../records/patients/PdsPatient";
import type { Dispatch } from "../../utils/store/buildActions";
import { persist } from "../../utils/store/persistent";
import { PatientBanner } from "./PatientBanner";
import { ServiceRow } from "./PatientBanner/ServiceRow";

type CasePatientBannerProps = {
  call: Pick<CaseRecord, "patient" | "department" | "pathway" | "triageHub">;
  dispatch: Dispatch;
  /** The patient stands above it already. */
  hideTopSection?: boolean;
};

/** Who a sent case is about, and where it went. */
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
      {department && <ServiceRow service={department} pathway={pathway} triageHub={triageHub} compact />}
    </div>
  );
}
