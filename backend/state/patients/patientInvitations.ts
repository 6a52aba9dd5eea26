/*
 * Starts an interaction with a patient and sends the link that opens it. beginInteraction creates
 * the interaction, and invitePatient later checks the invitation, attaches it and sends the link.
 * inviteByCase does the same and ties a case to the interaction, which resendLink needs for
 * sending the link again once it has expired. Links tied to a case get a timer that hands over to
 * expireIfLate.
 */
import type { ReferralForm } from "../../../src/js/common/records/forms/ReferralForm";
import { mobilePhoneValid } from "../../../src/js/common/utils/texts/phoneNumbers";
import type { Case } from "../cases/Case";
import { readablePatient } from "../cases/caseAccess";
import { announce } from "../cases/caseNews";
import { caseSteps } from "../cases/caseSteps";
import { gpSystemsIn } from "../cases/newCase";
import type { Organisation } from "../people/organisations";
import type { Person } from "../people/people";
import { withoutBlanks } from "../people/phonePins";
import { Refusal } from "../Refusal";
import type { State } from "../State";
import type { Interaction, InteractionType, Invitation } from "./Interaction";
import { announceInteraction } from "./interactions";
import { expireIfLate, LINK_LASTS } from "./patientAnswers";
import { mustBeAlive } from "./patientForCase";

/**
 * Questionnaires have no entry, so beginInteraction can't be called with that type; an interaction
 * becomes one through invitePatient.
 */
const PERMISSION = { videoconference: "enabledVirtualConsultation", photo: "enabledPatientUpload" } as const;

/** For a patient whom the clinician sees; what is asked for can still change with the invitation. */
export function beginInteraction(
  state: State,
  person: Person,
  type: keyof typeof PERMISSION,
  patientId: string,
  body: unknown,
): Interaction {
  const patient = readablePatient(state, person, patientId);
  // Only an explicit false refuses; a practice where the setting is absent may go on.
  if (patient.practice[PERMISSION[type]] === false) throw new Refusal(403, "The practice has not booked this feature.");
  const begun = state.interactions.begin(type, person, patient);
  begun.gpSystems = gpSystemsIn(body);
  return begun;
}

/** The link goes to the mobile phone, or without one to the mailbox. */
export function invitePatient(
  state: State,
  interaction: Interaction,
  invitation: Invitation,
  type = interaction.type,
): void {
  const { patient } = interaction;
  mustBeAlive(state, patient);
  if (!patient.details.dateOfBirth) {
    throw new Refusal(400, "No link opens without the patient's date of birth, and none is on record.");
  }
  // Either way of reaching the patient is enough.
  const isReachable = mobilePhoneValid(invitation.phoneNumber) || invitation.emailAddress?.includes("@");
  if (!isReachable) throw new Refusal(400, "This is not a mobile phone number.");
  // A refusal here leaves the type as it was and sends nothing.
  if (!interaction.invite(invitation)) throw new Refusal(400, "This link has been opened already.");
  // sendLink takes its wording from the interaction's type, so the type has to be set first.
  interaction.type = type;
  sendLink(state, interaction);
  announceInteraction(state, interaction);
}

/** The patient's answers, and whatever comes with them, complete a case of its own. */
export function inviteByCase(state: State, interaction: Interaction, invitation: Invitation): Case {
  const { id, owner, patient, folder, gpSystems } = interaction;
  const { questionnaire, phoneNumber = "" } = invitation;
  // This throws when the invitation is refused, so no case is begun or altered for a link that
  // never went out.
  invitePatient(state, interaction, invitation, questionnaire ? "questionnaire" : "photo");
  // Without a questionnaire the case still needs a form, so it gets one without fields that
  // borrows the interaction's id.
  const sent = { id, phoneNumber, form: questionnaire ?? { id, name: "Pictures", fields: [] } };
  const { questionnaireCase: former } = interaction;
  // The existing case is updated in place and returned, so a second invitation makes no second
  // case.
  if (former?.questionnaire) {
    // Invited once more, perhaps at another number.
    Object.assign(former.questionnaire, sent);
    return former;
  }
  // The case shares the interaction's folder, which is where receiveSubmission stores the
  // patient's files and answer sheets.
  const begun = state.cases.begin("TEXT", owner, patient, {
    folder,
    gpSystems,
    training: owner.trainingMode,
    questionnaire: sent,
  });
  // receiveSubmission and expireIfLate both find the case through this field; while it is unset,
  // nothing expires.
  interaction.questionnaireCase = begun;
  expireInTime(state, interaction);
  announce(state, begun, { by: owner });
  return begun;
}

/** Once more, after its time had run out. */
export function resendLink(state: State, person: Person, interaction: Interaction): Case {
  const { questionnaireCase: consultation, patient } = interaction;
  mustBeAlive(state, patient);
  // This step both attempts the change and tells whether it was allowed. An interaction without a
  // case is refused as well.
  const isSent = consultation && caseSteps.resendQuestionnaire({ state, person, consultation });
  if (!isSent) throw new Refusal(400, "This link has not timed out.");
  // expireIfLate counts from this time. With the old one left in place, the new link would count
  // as late already.
  interaction.invited = Date.now();
  sendLink(state, interaction);
  expireInTime(state, interaction);
  return consultation;
}

/**
 * The timer decides nothing by itself: expireIfLate checks again whether an answer is still
 * awaited and whether the full time has passed since the latest invitation. Seven days are
 * 604,800,000 milliseconds, well below the 2,147,483,647 that setTimeout can take. unref keeps a
 * waiting timer from holding the process open.
 */
function expireInTime(state: State, interaction: Interaction): void {
  setTimeout(() => expireIfLate(state, interaction), LINK_LASTS).unref();
}

function sendLink({ outbox }: State, { address: link, type, owner, invitation }: Interaction): void {
  const { phoneNumber, emailAddress = "", message } = invitation;
  const text = textOf(type, owner.fullname, message);
  // A valid mobile number wins even if there is a mailbox too.
  if (phoneNumber && mobilePhoneValid(phoneNumber))
    outbox.send({ by: "text", to: withoutBlanks(phoneNumber), text, link });
  else outbox.send({ by: "email", to: emailAddress, subject: "A message from your clinician", text, link });
}

/** Whoever holds the telephone reads it: it says nothing of the patient. */
function textOf(type: InteractionType, clinician: string, message?: string): string {
  if (type === "videoconference") return `${clinician} invites you to a video consultation. Please open this link:`;
  if (type === "questionnaire") return `${clinician} asks you to answer some questions. Please open this link:`;
  // Only a request for pictures uses the clinician's own message; the other two types ignore it.
  return message ? `${clinician}: ${message}` : `${clinician} asks you for pictures. Please open this link:`;
}

/**
 * An empty id means that none was chosen and gives undefined, whereas an unknown id throws. Form
 * ids are compared as strings.
 */
export function questionnaireOf(organisation: Organisation | undefined, id: string): ReferralForm | undefined {
  if (!id) return undefined;
  const chosen = organisation?.questionnaireForms?.find((form) => String(form.id) === id);
  if (!chosen) throw new Refusal(400, "There is no such questionnaire.");
  return chosen;
}
