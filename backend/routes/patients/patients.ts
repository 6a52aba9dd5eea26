/*
 * Serves the patient pages and the transport request. Handlers read plain text fields through
 * texts, settle which organisation or patient the signed-in person may reach, and only then read
 * or change the shared state. Routes that name a practice go through practiceIn, and those that
 * name a patient's record go through readablePatient, so a refusal is thrown before anything is
 * changed. Creating and saving share detailsIn, which turns a request body into partial details.
 */
import type { FastifyInstance } from "fastify";
import type { CaseListAnswer } from "../../../src/js/common/records/cases/CaseListAnswer";
import type { PatientDetailAnswer } from "../../../src/js/common/records/patients/PatientDetailAnswer";
import type { PatientRecord } from "../../../src/js/common/records/patients/PatientRecord";
import { texts } from "../../fields";
import { pageIn } from "../../paging";
import { readablePatient, seesPatients } from "../../state/cases/caseAccess";
import { describeCase } from "../../state/cases/caseRecord";
import { acceptChanges, describeWithPractice, findForCase } from "../../state/patients/patientForCase";
import { listPatientCases, listPatients, recentPatients } from "../../state/patients/patientLists";
import { bareNumber, recordPatient } from "../../state/patients/patientLookUp";
import { HOME, type PatientDetails } from "../../state/patients/patients";
import { arrangeTransport } from "../../state/patients/transport";
import type { Organisation } from "../../state/people/organisations";
import type { Person } from "../../state/people/people";
import { Refusal } from "../../state/Refusal";
import type { State } from "../../state/State";

/**
 * These fields bear the same name in the request and in the stored details, so detailsIn can copy
 * them as they are. The birthday and the interpreter flag are missing here because they need
 * another name or type.
 */
const TYPED_DETAILS = [
  "firstName",
  "surname",
  "gender",
  "email",
  "phoneNumber",
  ...HOME,
  "interpreterLanguage",
  "registeredPracticeOdsCode",
  "unverifiedNhsNumber",
] as const;

export function patientRoutes(app: FastifyInstance, state: State): void {
  app.get("/patients", ({ session: { person }, query }): { cases: PatientRecord[]; count: number } => {
    const { keyword, training, sort, order } = texts(query, "keyword", "training", "sort", "order");
    // Training patients are included unless the query says exactly "false", so leaving the
    // parameter out includes them. Likewise anything but "desc" sorts upwards.
    const search = { keyword, sort, training: training !== "false", descending: order === "desc" };
    // The whole result is kept in a variable because count must cover all matches, while cases
    // holds just the requested page.
    const patients = listPatients(state, practiceIn(person, query), search);
    return {
      cases: pageIn(query)(patients).map((patient) => describeWithPractice(state, patient)),
      count: patients.length,
    };
  });

  app.get("/patients/consultations/:id", ({ session: { person }, params, query }) => {
    const { id } = texts(params, "id");
    // The search stays within the chosen practice, so the id of another practice's patient ends in
    // the 404 below. Comparing as text means that "012" doesn't pass for 12.
    const patient = state.patients.of(practiceIn(person, query)).find(({ patientId }) => String(patientId) === id);
    if (!patient) throw new Refusal(404, "The practice has no such patient.");
    const cases = listPatientCases(state, person, patient, texts(query, "caseType").caseType);
    const answer: CaseListAnswer & { patient: PatientRecord } = {
      patient: describeWithPractice(state, patient),
      cases: pageIn(query)(cases).map((each) => describeCase(state, person, each)),
      count: cases.length,
    };
    return answer;
  });

  app.get("/consultation/recentlyPatients", ({ session: { person }, query }) => {
    // Asked while the referrer still chooses the practice.
    if (!texts(query, "practiceId").practiceId) return { patients: [], count: 0 };
    // This has to come after the early answer above, since practiceIn refuses whenever it finds no
    // membership for the given practice.
    const patients = recentPatients(state, practiceIn(person, query));
    return {
      patients: pageIn(query)(patients).map((patient) => describeWithPractice(state, patient)),
      count: patients.length,
    };
  });

  app.get("/consultation/patientDetail", ({ session: { person }, query }): PatientDetailAnswer => {
    const practice = practiceIn(person, query);
    return findForCase(state, { person, practice }, texts(query, "nhsNumber").nhsNumber);
  });

  app.post("/patients/confirmPatientKeyValueChange/:id", ({ session: { person }, params }) => {
    // The request names no practice, so the change is accepted in each of the person's practices
    // whose patients they see. The answer is a success even if none of them qualifies.
    for (const { organisation } of state.memberships.of(person, "practice")) {
      if (seesPatients(state, person, organisation)) acceptChanges(state, organisation, texts(params, "id").id);
    }
    return { success: true };
  });

  app.post("/patients/verifyGPPatientRecord", ({ session: { person }, body }) => {
    const { nhsNumber, filePatientRecordId } = texts(body, "nhsNumber", "filePatientRecordId");
    const patient = readablePatient(state, person, filePatientRecordId);
    // A number that doesn't match is an ordinary answer with success false, not a refusal.
    return { success: patient.hasNumber(bareNumber(nhsNumber)) };
  });

  app.post("/patients/create", ({ session: { person }, body }): { patient: PatientRecord } => {
    const { nhsNumber, practiceId, departmentId } = texts(body, "nhsNumber", "practiceId", "departmentId");
    // A department counts only without a practice: if both are given the practice wins, and if
    // neither is, practiceIn decides.
    const isServices = departmentId && !practiceId;
    const organisation = isServices ? serviceWithId(person, departmentId) : practiceIn(person, body);
    return { patient: describeWithPractice(state, recordPatient(state, organisation, nhsNumber, detailsIn(body))) };
  });

  app.post("/patients/save", ({ session: { person }, body }) => {
    const patient = readablePatient(state, person, texts(body, "id").id);
    // The order of the spreads matters: stored values come first and are overridden by what was
    // sent. With a stored surname "Hart" and an email, a body holding just the surname "Lee"
    // changes the surname and keeps the email.
    patient.details = { ...patient.details, ...detailsIn(body) };
    return { success: true };
  });

  app.post("/patients/delete", ({ session: { person }, body }) => {
    const patient = readablePatient(state, person, texts(body, "id").id);
    // This looks through everybody's cases, not just those the person may open, because each case
    // refers to its patient and would otherwise point to someone no longer on record.
    if (state.cases.list().some((each) => each.patient.id === patient.id)) {
      throw new Refusal(400, "A patient with cases stays on record.");
    }
    state.patients.remove(patient);
    return { success: true };
  });

  app.post("/consultation/arrangeTransport", ({ session: { person }, body }) => {
    const chosen = texts(body, "nhsNumber", "transportOptionId", "caseId");
    arrangeTransport(state, person, practiceIn(person, body), chosen);
    return { success: true };
  });

  /** Its specialists invite patients as well. */
  function serviceWithId(person: Person, id: string): Organisation {
    const service = state.organisations.find({ kind: "service", id: Number(id) });
    // An unknown service and one whose patients the person may not see get the same answer.
    if (!service || !seesPatients(state, person, service)) throw new Refusal(403, "You don't work for this service.");
    return service;
  }

  // Takes a query or a body, whichever carries practiceId. It starts from the person's memberships
  // rather than from the list of organisations, so an existing practice they don't belong to is
  // refused just like an unknown one.
  function practiceIn(person: Person, fields: unknown): Organisation {
    const { practiceId } = texts(fields, "practiceId");
    const membership = state.memberships.find(person, { kind: "practice", id: Number(practiceId) });
    if (!membership || !seesPatients(state, person, membership.organisation)) {
      throw new Refusal(403, "You do not see this practice's patients.");
    }
    return membership.organisation;
  }
}

/** What came of a patient's details; the rest stays as it was. */
function detailsIn(body: unknown): PatientDetails {
  const given = (body ?? {}) as Record<string, unknown>;
  // Testing for the name rather than for a value lets a field that was sent empty overwrite the
  // stored one. Names outside the list are dropped.
  const typed = TYPED_DETAILS.filter((name) => name in given).map((name) => [name, texts(body, name)[name]]);
  const { birthday, interpreterRequired } = texts(body, "birthday", "interpreterRequired");
  // Unlike the typed fields, an empty birthday or interpreter flag is left out, so saving keeps
  // the earlier value. The text "false" isn't empty and is therefore stored as false.
  return {
    ...Object.fromEntries(typed),
    ...(birthday && { dateOfBirth: birthday }),
    ...(interpreterRequired && { interpreterRequired: interpreterRequired === "true" }),
  };
}
