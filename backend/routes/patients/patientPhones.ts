/*
 * Keeps a patient's telephone number up to date, on its own or on the way to texting a report. A
 * code is first sent to the number, and a later request brings the proof, which saveNumber checks
 * before it stores anything. Every route finds the patient through readablePatient for the
 * session's person.
 */
import type { FastifyInstance } from "fastify";
import { texts } from "../../fields";
import { isOwn, readableCase, readablePatient } from "../../state/cases/caseAccess";
import { textReport } from "../../state/cases/caseMails";
import { describeWithPractice, mustBeAlive } from "../../state/patients/patientForCase";
import type { Patient } from "../../state/patients/patients";
import type { Person } from "../../state/people/people";
import { withoutBlanks } from "../../state/people/phonePins";
import { Refusal } from "../../state/Refusal";
import type { State } from "../../state/State";
import { provenNumber } from "../people/phoneNumbers";

export function patientPhoneRoutes(app: FastifyInstance, state: State): void {
  app.get("/patients/requestPhoneVerificationCode", ({ session: { person }, query }) => {
    mustBeAlive(state, patientIn(person, query));
    return { challenge: state.phonePins.send(texts(query, "phoneNumber").phoneNumber) };
  });

  app.post("/patients/updateMobilePhoneNumber", ({ session: { person }, body }) => {
    const patient = patientIn(person, body);
    const isSaved = saveNumber(person, patient, body);
    return isSaved ? { success: true, patient: describeWithPractice(state, patient) } : { success: false };
  });

  app.post("/patients/setSendPatientReportBySMS", ({ session: { person }, body }) => {
    const patient = patientIn(person, body);
    const consultation = readableCase(state, person, texts(body, "consultationId").consultationId);
    // Case and patient arrive as separate ids; without this comparison a report could go to the
    // number of somebody else.
    if (consultation.patient.id !== patient.id) throw new Refusal(400, "This case is about another patient.");
    if (!saveNumber(person, patient, body)) return { success: false };
    // Read after saveNumber, which replaces the details, so that the text goes to the number just
    // proven.
    const { phoneNumber = "" } = patient.details;
    return { success: textReport(state, consultation, phoneNumber, { type: "Email", by: person }) };
  });

  function patientIn(person: Person, fields: unknown): Patient {
    return readablePatient(state, person, texts(fields, "patientRecordId").patientRecordId);
  }

  /** The number on record needs no PIN, any other one does. Cases of colleagues keep the one that these had seen. */
  function saveNumber(person: Person, patient: Patient, body: unknown): boolean {
    const proven = provenNumber(state, body);
    if (proven) {
      patient.details = { ...patient.details, phoneNumber: proven };
      // The list is searched for the same patient object, and just the person's own cases take
      // over the new number.
      for (const each of state.cases.list()) {
        if (each.patient === patient && isOwn(person, each)) each.shownPhoneNumber = proven;
      }
      return true;
    }
    const typed = withoutBlanks(texts(body, "phoneNumber").phoneNumber);
    // An empty entry is refused first, because it would otherwise equal the missing number of a
    // patient who has none.
    return typed !== "" && typed === withoutBlanks(patient.details.phoneNumber ?? "");
  }
}
