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

/** The latest report that refers the patient: what was only added since neither ends that nor begins it anew. */
export function referringReport({ id }: Service, { exchange }: Case): Report | undefined {
  const { reports, questions } = exchange;
  const additions = questions.flatMap(({ kind, answer }) => (kind === "addendum" ? answer : []));
  const refers = (report?: Report) => report?.choice.service.id === id && report.outcome?.commentable;
  return reports.findLast((report, index) => {
    const former = reports[index - 1];
    const isRepeated = additions.includes(report) && refers(former) && former?.outcome?.id === report.outcome?.id;
    return refers(report) && !isRepeated;
  });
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
