import type { PatientRecord } from "../../../src/js/common/records/patients/PatientRecord";
import { formatNHSNumber } from "../../../src/js/common/utils/cases/formatNHSNumber";
import { isSame, type Organisation } from "../people/organisations";

/** Sent to the client as it stands. */
export type PatientDetails = Omit<PatientRecord, "id" | "patient" | "fullName" | "nhsNumber" | "name" | "birthday">;

/** What tells where somebody lives. */
export const HOME = [
  "address",
  "addressLinesStr",
  "streetNumber",
  "street",
  "city",
  "country",
  "postalCode",
  "lat",
  "lng",
  "placeId",
] as const;

/** A patient as one practice has them on record. */
export class Patient {
  readonly #formerNumbers: string[] = [];
  /** As the record took it from the register: any other one was entered by the practice. */
  registeredEmail?: string;
  /** When somebody last began a case for the patient, also if none was made. */
  lastTaken = 0;

  constructor(
    /** Of the record. */
    readonly id: number,
    /** Of the patient: the same at every practice. */
    readonly patientId: number,
    /** Or the service whose specialists have invited the patient. */
    readonly practice: Organisation,
    /** Digits alone. */
    public nhsNumber: string,
    public details: PatientDetails,
  ) {
    if (details.type === "Verified") this.registeredEmail = details.email;
  }

  get fullName(): string {
    return `${this.details.firstName} ${this.details.surname}`;
  }

  renumber(nhsNumber: string): void {
    this.#formerNumbers.push(this.nhsNumber);
    this.nhsNumber = nhsNumber;
  }

  /** Pages that are open go on with a number that has been replaced meanwhile. */
  hasNumber(nhsNumber: string): boolean {
    return this.nhsNumber === nhsNumber || this.#formerNumbers.includes(nhsNumber);
  }

  /** Letters and other systems may still name one that was replaced. */
  hasNumberFrom(beginning: string): boolean {
    return [this.nhsNumber, ...this.#formerNumbers].some((number) => number.startsWith(beginning));
  }

  /** For those outside, to whom a number of our own would say nothing. */
  get nationalNumber(): string {
    return this.details.type === "Verified" ? formatNHSNumber(this.nhsNumber) : "-";
  }

  describe(): PatientRecord {
    const { id, patientId, nhsNumber, fullName, nationalNumber, details } = this;
    return {
      ...details,
      id,
      fullName,
      birthday: details.dateOfBirth,
      nhsNumber: formatNHSNumber(nhsNumber),
      patient: { id: patientId, type: details.type, nhsNumber, formattedNhsNumber: nationalNumber },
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

  list(): readonly Patient[] {
    return this.#patients;
  }

  of(practice: Organisation): Patient[] {
    return this.#patients.filter((patient) => isSame(patient.practice, practice));
  }

  withId(id: number): Patient | undefined {
    return this.#patients.find((patient) => patient.id === id);
  }

  withNumber(practice: Organisation, nhsNumber: string): Patient | undefined {
    return this.of(practice).find((patient) => patient.hasNumber(nhsNumber));
  }

  remove(patient: Patient): void {
    this.#patients.splice(this.#patients.indexOf(patient), 1);
  }
}
