import { randomInt } from "node:crypto";
import type { FastifyInstance } from "fastify";
import type { CaseRecord } from "../../src/js/common/records/CaseRecord";
import type { ErsPatientInfo } from "../../src/js/common/records/ErsPatientInfo";
import type { NewCall } from "../../src/js/common/records/NewCall";
import type { PatientFolderRecord } from "../../src/js/common/records/PatientFolderRecord";
import { texts } from "../fields";
import type { Case } from "../state/Case";
import { ownFolder, readableCase, seesPatients } from "../state/caseAccess";
import { describeCase, describeFolder } from "../state/caseRecord";
import { caseSteps } from "../state/caseSteps";
import { describeForCase } from "../state/patientForCase";
import { recordPatient } from "../state/patientLookUp";
import type { Patient } from "../state/patients";
import type { Person } from "../state/people";
import { Refusal } from "../state/Refusal";
import type { State } from "../state/State";

type CreatedCase = { call: CaseRecord; newCall: Partial<NewCall> };

/** How calls come into being. */
export function newCaseRoutes(app: FastifyInstance, state: State): void {
  /** The same folder until a case takes it: the files that were gathered stay with the patient. */
  app.get("/consultation/createPatientFolder", ({ session, query }): { folder: PatientFolderRecord } => {
    const { person, current } = session;
    const patient = patientIn(person, String(current.currentPracticeId), query);
    const [waiting] = state.folders.gatheredBy(person, patient).filter((folder) => !state.cases.withFolder(folder));
    return { folder: describeFolder(state, person, waiting ?? state.folders.create(patient, person)) };
  });

  /** The key of a referral from the e-Referral Service, as its link brings it. */
  app.post("/consultation/fetchPatientInfo", ({ body }): Partial<ErsPatientInfo> => {
    const referral = state.referrals.get(texts(body, "unionKey").unionKey);
    return referral ? { success: true, ...referral } : { success: false };
  });

  app.post("/consultation/create", ({ session: { person }, body }): CreatedCase => {
    const fields = texts(body, "type", "practiceId", "patientFolderId", "callback");
    const { specialityId, pathwayId, triageHubId } = texts(body, "specialityId", "pathwayId", "triageHubId");
    const { type } = fields;
    if (type !== "CALL" && type !== "VIDEO") throw new Refusal(400, "Only calls are created here.");

    const choice = state.services.choose(specialityId, pathwayId, triageHubId);
    const patient = patientIn(person, fields.practiceId, body);
    const folder = fields.patientFolderId ? ownFolder(state, person, fields.patientFolderId) : undefined;
    if (folder && (folder.patient.id !== patient.id || state.cases.withFolder(folder))) {
      throw new Refusal(400, "These files belong to another case.");
    }
    const pin = String(randomInt(1_000_000)).padStart(6, "0");
    const consultation = state.cases.begin(type, person, patient, {
      choice,
      folder,
      pin,
      training: person.trainingMode,
    });
    if (fields.callback === "true") caseSteps.call({ state, person, consultation }, true);
    return created(person, consultation);
  });

  app.post("/consultation/restart", ({ session: { person }, body }): CreatedCase => {
    const { consultationId, callback } = texts(body, "consultationId", "callback");
    const consultation = readableCase(state, person, consultationId);
    const wantsCallback = callback ? callback === "true" : consultation.callback;
    const isTaken = caseSteps.restart({ state, person, consultation }, wantsCallback);
    if (!isTaken) throw new Refusal(400, "This call can't be placed again.");
    return created(person, consultation);
  });

  function created(person: Person, consultation: Case): CreatedCase {
    const { nhsNumber, practice } = consultation.patient;
    const patient = describeForCase(state, practice, nhsNumber);
    return { call: describeCase(state, person, consultation), newCall: { nhsNumber, patient } };
  }

  /** Of the practice for which the person refers; its record begins with the first case. */
  function patientIn(person: Person, practiceId: string, fields: unknown): Patient {
    const practice = state.organisations.find({ kind: "practice", id: Number(practiceId) });
    if (!practice || !seesPatients(state, person, practice)) {
      throw new Refusal(403, "You do not see this practice's patients.");
    }
    return recordPatient(state, practice, texts(fields, "nhsNumber").nhsNumber, {});
  }
}
