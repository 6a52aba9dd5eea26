import type { PatientRecord } from "../../../src/js/common/records/patients/PatientRecord";
import { formatNHSNumber } from "../../../src/js/common/utils/cases/formatNHSNumber";
import { isSame, type Organisation } from "../people/organisations";

/** Sent to the client as it stands. */
export type PatientDetails = Omit<PatientRecord, "id" | "patient" | "fullName" | "nhsNumber" | "name" | "birthday">;

/** A patient as one practice has them on record. */
export class Patient {
  constructor(
    /** Of the record. */
    readonly id: number,
    /** Of the patient: the same at every practice. */
    readonly patientId: number,
    /** Or the service whose specialists have invited the patient. */
    readonly practice: Organisation,
    /** Digits alone. */
    readonly nhsNumber: string,
    public details: PatientDetails,
  ) {}

  get fullName(): string {
    return `${this.details.firstName} ${this.details.surname}`;
  }

  describe(): PatientRecord {
    const { id, patientId, nhsNumber, fullName, details } = this;
    const formattedNhsNumber = formatNHSNumber(nhsNumber);
    return {
      ...details,
      id,
      fullName,
      birthday: details.dateOfBirth,
      nhsNumber: formattedNhsNumber,
      patient: { id: patientId, type: details.type, nhsNumber, formattedNhsNumber },
    };
  }
}

export class Patients {
  readonly #patients: Patient[] = [];
  #lastId = 0;
  #lastPatientId = 5000;

  /** Somebody without an NHS number goes by one of our own, which no register knows. */
  add(practice: Organisation, nhsNumber: string, details: PatientDetails): Patient {
    this.#lastId += 1;
    const number = nhsNumber || `P${String(this.#lastId).padStart(9, "0")}`;
    const elsewhere = this.#patients.find((patient) => patient.nhsNumber === number);
    if (!elsewhere) this.#lastPatientId += 1;
    const patientId = elsewhere?.patientId ?? this.#lastPatientId;
    const patient = new Patient(this.#lastId, patientId, practice, number, details);
    this.#patients.push(patient);
    return patient;
  }

  of(practice: Organisation): Patient[] {
    return this.#patients.filter((patient) => isSame(patient.practice, practice));
  }

  withId(id: number): Patient | undefined {
    return this.#patients.find((patient) => patient.id === id);
  }

  withNumber(practice: Organisation, nhsNumber: string): Patient | undefined {
    return this.of(practice).find((patient) => patient.nhsNumber === nhsNumber);
  }

  remove(patient: Patient): void {
    this.#patients.splice(this.#patients.indexOf(patient), 1);
  }
}
