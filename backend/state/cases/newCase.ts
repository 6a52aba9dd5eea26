import type { CaseType } from "../../../src/js/common/records/cases/CaseRecord";
import type { FieldAnswer } from "../../../src/js/common/records/forms/ReferralForm";
import type { Id } from "../../../src/js/common/records/people/UserRecord";
import { REAL_PATIENTS_BARRED } from "../../../src/js/common/utils/cases/realPatientsBarred";
import { jsonIn, textList, texts } from "../../fields";
import { bookingsOffered } from "../calls/bookableTimes";
import { mustBeAlive, trialBarring } from "../patients/patientForCase";
import { bareNumber, recordPatient } from "../patients/patientLookUp";
import type { Patient } from "../patients/patients";
import type { Organisation, OrganisationKey } from "../people/organisations";
import type { Person } from "../people/people";
import { isOpenChoice } from "../practices/exclusions";
import { mayReferTo } from "../practices/otherProviders";
import { Refusal } from "../Refusal";
import type { State } from "../State";
import { type Choice, emailAddressesOf } from "../services/choice";
import { availabilityOf } from "../services/consultationAvailability";
import { isStaffed } from "../services/specialists";
import type { Case, CaseBeginning, GpSystem } from "./Case";
import { ownFolder, refersPatients, seesPatients } from "./caseAccess";
import { caseSteps, type Situation } from "./caseSteps";
import type { Answers } from "./formAnswers";
import { destinationIn } from "./reportDestination";

/** A case as the referrer's request describes it. */
export function beginCase(
  state: State,
  person: Person,
  type: CaseType,
  body: unknown,
  beginning: CaseBeginning = {},
): Case {
  const { practiceId, nhsNumber, patientFolderId } = texts(body, "practiceId", "nhsNumber", "patientFolderId");
  // The page may have found the patient before another one turned to training.
  refuseInTrial(state, person, { kind: "practice", id: Number(practiceId) }, bareNumber(nhsNumber));
  const patient = patientOf(state, person, practiceId, nhsNumber);
  const folder = patientFolderId ? ownFolder(state, person, patientFolderId) : undefined;
  if (folder && (folder.patient.id !== patient.id || folder.consultationId || state.cases.withFolder(folder))) {
    throw new Refusal(400, "These files belong to another case.");
  }
  const clinician = clinicianIn(state, person, patient.practice, body);
  return state.cases.begin(type, clinician ?? person, patient, {
    assistant: clinician && person,
    ...referralIn(state, patient.practice, clinician ?? person, body),
    folder,
    training: person.trainingMode,
    gpSystems: gpSystemsIn(body),
    reasonOfCall: texts(body, "reasonOfCall").reasonOfCall || undefined,
    signpostedBy: state.signposting.take(person),
    ...beginning,
  });
}

function refuseInTrial(state: State, person: Person, practice: OrganisationKey, nhsNumber: string): void {
  const trial = trialBarring(state.register.find(nhsNumber), person, state.organisations.find(practice));
  if (trial) throw new Refusal(400, REAL_PATIENTS_BARRED[trial]);
}

/** For whom an assistant writes the case; clinicians write their own. */
function clinicianIn(state: State, writer: Person, practice: Organisation, body: unknown): Person | undefined {
  const { memberships, people } = state;
  if (!refersPatients(state, writer, practice)) throw new Refusal(403, "Only clinicians refer patients.");
  const id = Number(texts(body, "assignDoctorId").assignDoctorId);
  if (!id) return undefined;
  const isAssistant = memberships.find(writer, practice)?.roles.isDoctorAssistant;
  if (!isAssistant) throw new Refusal(403, "You send no cases for clinicians.");
  const clinician = people.withId(id);
  if (clinician && memberships.atWork(clinician, practice)?.roles.isDoctor) return clinician;
  throw new Refusal(400, "This is no clinician of the practice.");
}

export function gpSystemsIn(body: unknown): GpSystem[] {
  const { emisInitiatedCase, systemOneInitiatedCase } = texts(body, "emisInitiatedCase", "systemOneInitiatedCase");
  // Some requests bring that system's own number instead.
  const isFromEmis = emisInitiatedCase !== "" && emisInitiatedCase !== "false";
  return [
    ...(isFromEmis ? ["EMIS" as const] : []),
    ...(systemOneInitiatedCase === "true" ? ["SystmOne" as const] : []),
  ];
}

export function choiceIn({ services }: State, body: unknown): Choice {
  const { specialityId, pathwayId, triageHubId } = texts(body, "specialityId", "pathwayId", "triageHubId");
  return services.choose(specialityId, pathwayId, triageHubId);
}

/** Where the clinician turns, why, and where the report is to go. */
export function referralIn(state: State, practice: Organisation, clinician: Person, body: unknown) {
  const choice = choiceIn(state, body);
  // The page may have offered it before the practice closed it to its clinician.
  refuseClosed(state, practice, clinician, choice);
  return {
    choice,
    destination: destinationIn(state, choice, body),
    offeredAddresses: emailAddressesOf(state, choice),
    pathwaySelectionReason: texts(body, "pathwaySelectionReason").pathwaySelectionReason || undefined,
  };
}

type Contact = "callAvailable" | "callbackAvailable" | "videoAvailable" | "textAvailable";

/** The page may have offered it before the service closed, or before its specialists went off call. */
export function demandContact(state: State, requester: Person, choice: Choice, contact: Contact): void {
  if (availabilityOf(state, requester, choice)[contact]) return;
  const reason =
    contact === "textAvailable"
      ? "The specialist service is not accepting any new requests. Please try again later."
      : "No specialists are currently on call.";
  throw new Refusal(400, reason);
}

/** A call comes into being in the same way when its time is to be booked next. */
export function demandCall(state: State, requester: Person, body: unknown): void {
  const { type, callback } = texts(body, "type", "callback");
  const choice = choiceIn(state, body);
  const isVideo = type === "VIDEO";
  const { bookingAvailable, videoBookingAvailable } = bookingsOffered(state, requester, choice);
  const canBeBooked = callback !== "true" && (isVideo ? videoBookingAvailable : bookingAvailable);
  const contact = isVideo ? "videoAvailable" : callback === "true" ? "callbackAvailable" : "callAvailable";
  if (!canBeBooked) demandContact(state, requester, choice, contact);
}

/** The practice may have closed the service since the case was begun, or the service this way of contact. */
export function demandOpenService({ state, consultation }: Situation, contact: Contact): void {
  const { choice, patient, requester } = consultation;
  if (!choice) return;
  refuseClosed(state, patient.practice, requester, choice);
  const { service, pathway, triageHub } = choice;
  // What was booked was agreed with somebody.
  if (state.bookings.of(consultation) && isStaffed(state, service)) return;
  const idOf = (node?: { id: Id }) => String(node?.id ?? "");
  demandContact(state, requester, state.services.choose(idOf(service), idOf(pathway), idOf(triageHub)), contact);
}

/** Tells whether it could be sent. */
export function sendWritten(situation: Situation): boolean {
  const { state, person, consultation } = situation;
  const { patient } = consultation;
  refuseInTrial(state, person, patient.practice, patient.nhsNumber);
  mustBeAlive(state, patient);
  demandOpenService(situation, "textAvailable");
  return caseSteps.send(situation);
}

function refuseClosed(state: State, practice: Organisation, clinician: Person, choice: Choice): void {
  // The patient's record has the practice as it was.
  const today = state.organisations.find(practice) ?? practice;
  const isOpen = isOpenChoice(today, clinician, choice) && mayReferTo(state, today, choice.service);
  // The hospital has left the system since the draft was begun, or joined it: nobody would see the case there.
  const isMoved = state.services.today(choice).service.isExternal !== choice.service.isExternal;
  if (!isOpen || isMoved) throw new Refusal(403, "Your practice sends no cases there.");
}

/** Of the practice for which the person refers; its record begins with the first case. */
export function patientOf(state: State, person: Person, practiceId: string, nhsNumber: string): Patient {
  const practice = state.organisations.find({ kind: "practice", id: Number(practiceId) });
  if (!practice || !seesPatients(state, person, practice)) {
    throw new Refusal(403, "You do not see this practice's patients.");
  }
  return recordPatient(state, practice, nhsNumber, {});
}

/** JSON texts with `id` and `value`; a request without any leaves the form as it is. */
export function answersIn(body: unknown, name: "inputForms" | "prescreenForms" = "inputForms"): Answers | undefined {
  const answers = textList(body, name).map((text): [string, FieldAnswer | undefined] => {
    const { id, value } = (jsonIn(text) ?? {}) as { id?: Id; value?: FieldAnswer };
    return [String(id), value];
  });
  const byField = new Map(answers);
  return answers.length > 0 ? (fieldId) => byField.get(fieldId) : undefined;
}
