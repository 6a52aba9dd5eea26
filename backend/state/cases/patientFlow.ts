import type { PatientFlowStatus } from "../../../src/js/common/records/cases/PatientFlow";
import type { Entry } from "../journal";
import type { Service } from "../services/services";
import type { Case } from "./Case";
import type { Situation } from "./caseSteps";
import type { Report } from "./Exchange";

type PatientStatus = { status: PatientFlowStatus; entry: Entry };

/** Where a patient goes from each status. */
const NEXT: Record<PatientFlowStatus, PatientFlowStatus[]> = {
  Expected: ["Arrived"],
  Arrived: ["Expected", "Admitted", "Discharged", "Transferred"],
  Admitted: ["Arrived"],
  Discharged: ["Arrived"],
  Transferred: ["Arrived"],
};

/** A report with such an outcome refers the patient to the service. Nobody has to say that they are expected. */
export function patientStatusOf({ outcome, patientStatus, entry }: Report): PatientStatus | undefined {
  return outcome?.commentable ? (patientStatus ?? { status: "Expected", entry }) : undefined;
}

/** The latest report that refers the patient: what was only added since does not end it. */
export function referringReport({ id }: Service, { exchange }: Case): Report | undefined {
  return exchange.reports.findLast(({ choice, outcome }) => choice.service.id === id && outcome?.commentable);
}

export function changePatientStatus({ state, person, consultation }: Situation, service: Service, wanted: string) {
  const report = referringReport(service, consultation);
  const current = report && patientStatusOf(report);
  const status = current && NEXT[current.status].find((next) => next === wanted);
  if (!status) return false;
  const entry = state.journal.record({ event: "change_patient_status", person, consultation });
  report.patientStatus = { status, entry };
  return true;
}
