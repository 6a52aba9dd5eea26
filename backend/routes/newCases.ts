/*
 * Starts cases and hands out what the wizard needs beforehand: a folder for the patient's files
 * and the data of a referral. A new case is made by beginCase, then caseSteps moves it on, by a
 * call for CALL and VIDEO or by filling in and sending for TEXT. Creating and restarting both
 * answer through created, so the client gets one shape for either.
 */
import { randomInt } from "node:crypto";
import type { FastifyInstance } from "fastify";
import type { CaseRecord } from "../../src/js/common/records/CaseRecord";
import type { ErsPatientInfo } from "../../src/js/common/records/ErsPatientInfo";
import type { NewCall } from "../../src/js/common/records/NewCall";
import type { PatientFolderRecord } from "../../src/js/common/records/PatientFolderRecord";
import { texts } from "../fields";
import type { Case } from "../state/Case";
import { readableCase } from "../state/caseAccess";
import { describeCase, describeFolder } from "../state/caseRecord";
import { caseSteps } from "../state/caseSteps";
import { describeNewCall } from "../state/draftRecord";
import { answersIn, beginCase, patientOf } from "../state/newCase";
import type { Person } from "../state/people";
import { Refusal } from "../state/Refusal";
import type { State } from "../state/State";

/** Written cases carry the wizard's view inside, calls beside them. */
type CreatedCase = { call: CaseRecord & { newCall: Partial<NewCall> }; newCall: Partial<NewCall> };

/** How calls come into being. */
export function newCaseRoutes(app: FastifyInstance, state: State): void {
  /** The same folder until a case takes it: the files that were gathered stay with the patient. */
  app.get("/consultation/createPatientFolder", ({ session, query }): { folder: PatientFolderRecord } => {
    const { person, current } = session;
    const patient = patientOf(state, person, String(current.currentPracticeId), texts(query, "nhsNumber").nhsNumber);
    // Takes the first folder this person gathered for the patient that no case holds yet. Only if
    // there is none is a new one created, so repeated requests don't pile up empty folders.
    const [waiting] = state.folders.gatheredBy(person, patient).filter((folder) => !state.cases.withFolder(folder));
    return { folder: describeFolder(state, person, waiting ?? state.folders.create(patient, person)) };
  });

  /** The key of a referral from the e-Referral Service, as its link brings it. */
  app.post("/consultation/fetchPatientInfo", ({ body }): Partial<ErsPatientInfo> => {
    const referral = state.referrals.get(texts(body, "unionKey").unionKey);
    // An unknown key is an ordinary answer with success false, not an error status.
    return referral ? { success: true, ...referral } : { success: false };
  });

  app.post("/consultation/create", ({ session: { person }, body }): CreatedCase => {
    const { type, callback, draft } = texts(body, "type", "callback", "draft");
    if (type === "CALL" || type === "VIDEO") {
      // Draws from 0 to 999999 and pads to six digits, so 42 becomes "000042". Kept as text,
      // because a number would lose the leading zeros.
      const pin = String(randomInt(1_000_000)).padStart(6, "0");
      const consultation = beginCase(state, person, type, body, { pin });
      if (callback === "true") caseSteps.call({ state, person, consultation }, true);
      return created(person, consultation);
    }
    // CALL and VIDEO have returned by now. Other types are refused before beginCase, so no case is
    // left behind.
    if (type !== "TEXT") throw new Refusal(400, "There are no such cases.");
    const consultation = beginCase(state, person, type, body);
    // Answers go in before the case is sent. A draft stops after this step and stays unsent.
    caseSteps.fillIn({ state, person, consultation }, answersIn(body), answersIn(body, "prescreenForms"));
    if (draft !== "true") caseSteps.send({ state, person, consultation });
    return created(person, consultation);
  });

  app.post("/consultation/restart", ({ session: { person }, body }): CreatedCase => {
    const { consultationId, callback } = texts(body, "consultationId", "callback");
    const consultation = readableCase(state, person, consultationId);
    // An empty callback means the choice isn't made anew, and the case keeps the one it has. Any
    // other text than "true" counts as no.
    const wantsCallback = callback ? callback === "true" : consultation.callback;
    const isTaken = caseSteps.restart({ state, person, consultation }, wantsCallback);
    if (!isTaken) throw new Refusal(400, "This call can't be placed again.");
    return created(person, consultation);
  });

  /** A call is no draft that the wizard could go on with. */
  function created(person: Person, consultation: Case): CreatedCase {
    // Patient and number are split off because calls show only these. For TEXT the remaining draft
    // fields are spread in as well; for other types the spread of false adds nothing.
    const { patient, nhsNumber, ...draft } = describeNewCall(state, consultation);
    const newCall = { patient, nhsNumber, ...(consultation.type === "TEXT" && draft) };
    return { call: { ...describeCase(state, person, consultation), newCall }, newCall };
  }
}
