/*
 * Registers the routes through which a case begins, or a call is placed again, on one shared
 * state. The create and restart handlers first run checks that throw a Refusal, then let caseSteps
 * move the case on, and finally shape the answer through created or dialled. A call without a
 * callback is answered with a pin and a token for dialling, while a written case is answered with
 * its draft content.
 */
import type { FastifyInstance } from "fastify";
import type { CaseRecord } from "../../../src/js/common/records/cases/CaseRecord";
import type { ErsPatientInfo } from "../../../src/js/common/records/cases/ErsPatientInfo";
import type { NewCall } from "../../../src/js/common/records/cases/NewCall";
import type { PatientFolderRecord } from "../../../src/js/common/records/files/PatientFolderRecord";
import { texts } from "../../fields";
import type { Case } from "../../state/cases/Case";
import { readableCase } from "../../state/cases/caseAccess";
import { describeFolder } from "../../state/cases/caseRecord";
import { caseSteps } from "../../state/cases/caseSteps";
import { describeNewCall } from "../../state/cases/draftRecord";
import {
  answersIn,
  beginCase,
  choiceIn,
  demandCall,
  demandContact,
  demandOpenService,
  patientOf,
} from "../../state/cases/newCase";
import { describeOwnCall } from "../../state/cases/previousCases";
import type { Person } from "../../state/people/people";
import { Refusal } from "../../state/Refusal";
import type { State } from "../../state/State";
import { passToSecretaries } from "./drafts";

/** Written cases carry the wizard's view inside, calls beside them. */
type CreatedCase = { call: CaseRecord & { newCall: Partial<NewCall> }; newCall: Partial<NewCall> };

/** How calls come into being. */
export function newCaseRoutes(app: FastifyInstance, state: State): void {
  /** What was gathered for a case that was given up is not for the next one, perhaps at another service. */
  app.get("/consultation/createPatientFolder", ({ session, query }): { folder: PatientFolderRecord } => {
    const { person, current } = session;
    const patient = patientOf(state, person, String(current.currentPracticeId), texts(query, "nhsNumber").nhsNumber);
    // A folder is handed out again only while it holds no files and no case uses it; otherwise a
    // new one is created. That keeps files gathered for an abandoned case out of the next one.
    const [empty] = state.folders
      .gatheredBy(person, patient)
      .filter((folder) => folder.files.length === 0 && !state.cases.withFolder(folder));
    return { folder: describeFolder(state, person, empty ?? state.folders.create(patient, person)) };
  });

  /** The key of a referral from the e-Referral Service, as its link brings it. */
  app.post("/consultation/fetchPatientInfo", ({ body }): Partial<ErsPatientInfo> => {
    const referral = state.referrals.get(texts(body, "unionKey").unionKey);
    // An unknown key is an ordinary answer with success false, not a Refusal, so the caller has to
    // look at the flag.
    return referral ? { success: true, ...referral } : { success: false };
  });

  app.post("/consultation/create", ({ session: { person }, body }): CreatedCase => {
    const { type, callback, phoneNumber, draft, consultationBookingId } = texts(
      body,
      ...(["type", "callback", "phoneNumber", "draft", "consultationBookingId"] as const),
    );
    if (type === "CALL" || type === "VIDEO") {
      // Both checks throw before beginCase runs, so a call that they refuse leaves no case behind.
      if (callback === "true") checkNumber(person, phoneNumber);
      demandCall(state, person, body);
      const consultation = beginCase(state, person, type, body, { callbackNumber: phoneNumber });
      caseSteps.fillIn({ state, person, consultation }, undefined, answersIn(body, "prescreenForms"));
      if (callback === "true") caseSteps.call({ state, person, consultation }, true);
      return dialled(person, consultation);
    }
    if (type !== "TEXT") throw new Refusal(400, "There are no such cases.");
    const isDraft = draft === "true";
    // Availability for written cases is demanded only when the case goes out at once and without a
    // booking. Drafts and booked consultations skip it.
    if (!isDraft && !consultationBookingId) demandContact(state, person, choiceIn(state, body), "textAvailable");
    const consultation = beginCase(state, person, type, body);
    state.bookings.takeReservation(consultation);
    caseSteps.fillIn({ state, person, consultation }, answersIn(body), answersIn(body, "prescreenForms"));
    if (isDraft) passToSecretaries({ state, person, consultation }, body);
    else caseSteps.send({ state, person, consultation });
    return created(person, consultation);
  });

  app.post("/consultation/restart", ({ session: { person }, body }): CreatedCase => {
    const { consultationId, callback } = texts(body, "consultationId", "callback");
    const consultation = readableCase(state, person, consultationId);
    // An absent or empty callback keeps the case's earlier choice. The text "false" is not empty,
    // so it does override: a case with callback true becomes false with "false", but stays true
    // with "".
    const wantsCallback = callback ? callback === "true" : consultation.callback;
    // The number is looked for on the case and its requester, who need not be the person
    // restarting it.
    if (wantsCallback) checkNumber(consultation.requester, consultation.callbackNumber);
    demandOpenService({ state, person, consultation }, wantsCallback ? "callbackAvailable" : "callAvailable");
    const isTaken = caseSteps.restart({ state, person, consultation }, wantsCallback);
    if (!isTaken) throw new Refusal(400, "This call can't be placed again.");
    return dialled(person, consultation);
  });

  /** With all that it takes to dial, unless the service calls. */
  function dialled(person: Person, consultation: Case): CreatedCase {
    // The decision rests on the case and not on the request, so the steps that settle the callback
    // have to run before this.
    const { call, newCall } = created(person, consultation);
    if (consultation.callback) return { call, newCall };
    const pin = state.telephone.issuePin(consultation);
    return { call: { ...call, pin, twilioToken: state.telephone.issueToken(consultation.id) }, newCall };
  }

  /** A call is no draft that the wizard could go on with. */
  function created(person: Person, consultation: Case): CreatedCase {
    // For a call the last spread is of false, which adds nothing, so only patient and nhsNumber
    // remain.
    const { patient, nhsNumber, ...draft } = describeNewCall(state, consultation);
    const newCall = { patient, nhsNumber, ...(consultation.type === "TEXT" && draft) };
    return { call: { ...describeOwnCall(state, person, consultation), newCall }, newCall };
  }
}

/**
 * One number is enough, either the one given for this case or the person's own. An empty string
 * counts as none.
 */
function checkNumber({ phoneNumber }: Person, callbackNumber: string | undefined): void {
  if (!callbackNumber && !phoneNumber) throw new Refusal(400, "There is no number to call back.");
}
