import type { NewPatientDetails } from "../records/patients/NewPatientDetails";
import type { PatientRecord } from "../records/patients/PatientRecord";
import type { Id } from "../records/people/UserRecord";
import { isTypedAgain } from "../utils/cases/isTypedAgain";
import { http, isLost } from "../utils/server/http";
import { pastFailure } from "./pastFailure";

type NewRecord = NewPatientDetails & { practiceId: Id | null | undefined; departmentId?: Id | null };

type Recorded = { patient: PatientRecord };

/**
 * A record that is made by hand. Without an NHS number a second try would make a second record, and the patient's cases
 * would lie in both. Only a practice has a list to look in.
 */
export function recordPatient(record: NewRecord): Promise<Recorded> {
  const send = () => http.post<Recorded>("/patients/create", record);
  return record.nhsNumber || !record.practiceId ? send() : pastFailure(send, (error) => findRecorded(record, error));
}

async function findRecorded(record: NewRecord, error: unknown): Promise<Recorded | undefined> {
  if (!isLost(error)) return undefined;
  const { practiceId, surname, birthday } = record;
  const query = { practiceId, keyword: surname, offset: 0, max: 100 };
  const { cases } = await http.get<{ cases: PatientRecord[] }>("/patients", query);
  const patient = cases.find((one) => isTypedAgain(one, { ...record, dateOfBirth: birthday }));
  return patient && { patient };
}
