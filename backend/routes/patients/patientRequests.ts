/*
 * Registers the routes by which clinicians begin a request, send the patient its link, send it
 * again and read the answers. A request is first begun for a patient, which gives the interaction
 * id that the inviting routes need. Those look the interaction up with requestOf, turn the body
 * into an invitation with invitationIn and pass both on to the state functions, which do the
 * sending. Refusals are thrown.
 */
import type { FastifyInstance, FastifyRequest } from "fastify";
import { texts } from "../../fields";
import type { Case } from "../../state/cases/Case";
import type { Interaction, Invitation } from "../../state/patients/Interaction";
import { describeInteraction, ownInteraction, resendableInteraction } from "../../state/patients/interactions";
import { describeAnswers } from "../../state/patients/patientAnswers";
import {
  beginInteraction,
  inviteByCase,
  invitePatient,
  questionnaireOf,
  resendLink,
} from "../../state/patients/patientInvitations";
import type { Patient } from "../../state/patients/patients";
import { withoutBlanks } from "../../state/people/phonePins";
import { Refusal } from "../../state/Refusal";
import type { State } from "../../state/State";

/** The case's number, and the patient whose record shows it. */
type CaseOfLink = { caseId: number; patientId: number };

/** Clinicians ask patients for pictures, videos and answers. */
export function patientRequestRoutes(app: FastifyInstance, state: State): void {
  app.post("/patients/interactions/photo/:patientId", ({ session: { person }, params, body }) => {
    const { patientId } = texts(params, "patientId");
    return describeInteraction(state, beginInteraction(state, person, "photo", patientId, body));
  });

  // The type in the path, not the one the interaction began with, is what the invitation goes out
  // as.
  for (const type of ["photo", "video", "questionnaire"] as const) {
    app.post(`/patients/interactions/${type}/:patientId/:id`, (request) => {
      const interaction = requestOf(request);
      const invitation = invitationIn(interaction, request.body);
      // For photos and videos a questionnaire is an optional extra; here it is the whole request.
      if (type === "questionnaire" && !invitation.questionnaire) throw new Refusal(400, "No questionnaire was chosen.");
      invitePatient(state, interaction, invitation, type);
      return describeInteraction(state, interaction);
    });
  }

  app.post("/patients/interactions/invite/:patientId/:id", (request): CaseOfLink => {
    const interaction = requestOf(request);
    const { patient } = interaction;
    const { questionnaire, phoneNumber } = invitationIn(interaction, request.body);
    // Has to be worked out before the details are overwritten below, and from a number that is
    // already without blanks.
    const isTyped = !isOnRecord(patient, phoneNumber);
    if (isTyped && !patient.practice.patientSmsFeatureConfig?.canInputPhoneNumber) {
      throw new Refusal(403, "This practice invites patients by the number on record only.");
    }
    const begun = inviteByCase(state, interaction, { questionnaire, phoneNumber });
    // Comes after the invitation, so that one which throws leaves the patient's details as they
    // were.
    patient.details = { ...patient.details, interactionPhone: phoneNumber, ifManualPatientPhoneNumber: isTyped };
    return caseOfLink(begun);
  });

  app.post("/patients/interactions/resend/:id", ({ session: { person }, params }): CaseOfLink => {
    const interaction = resendableInteraction(state, person, texts(params, "id").id);
    return caseOfLink(resendLink(state, person, interaction));
  });

  app.get("/patients/interactions/:id/questionnaire", ({ session: { person }, params }) => {
    return describeAnswers(state, person, texts(params, "id").id);
  });

  function requestOf({ session: { person }, params }: FastifyRequest): Interaction {
    const { patientId, id } = texts(params, "patientId", "id");
    const found = ownInteraction(state, person, id);
    // The path names both patient and interaction, and they must belong together. The id in the
    // path is text, so the patient's number is made text before comparing.
    const isMeant = found.type !== "videoconference" && String(found.patient.id) === patientId;
    if (!isMeant) throw new Refusal(404, "This patient was not asked for anything.");
    return found;
  }

  function invitationIn({ patient }: Interaction, body: unknown): Invitation & { phoneNumber: string } {
    const { phoneNumber, emailAddress, message } = texts(body, "phoneNumber", "emailAddress", "message");
    const chosen = texts(body, "questionnaire", "secondaryQuestionnaire", "secondaryQuestionnaireMode");
    const organisation = state.organisations.find(patient.practice);
    // Blanks go from the number here, so "07700 900 999" becomes "07700900999" for every later
    // comparison. Any mode but "PerFile", also a missing one, counts as "Once".
    return {
      phoneNumber: withoutBlanks(phoneNumber),
      emailAddress,
      message,
      questionnaire: questionnaireOf(organisation, chosen.questionnaire),
      secondaryQuestionnaire: questionnaireOf(organisation, chosen.secondaryQuestionnaire),
      secondaryQuestionnaireMode: chosen.secondaryQuestionnaireMode === "PerFile" ? "PerFile" : "Once",
    };
  }
}

/**
 * The number given must already be without blanks, as only the known ones are stripped here.
 * Missing or empty known numbers are skipped, so an empty number is never on record.
 */
const isOnRecord = ({ details: { phoneNumber, pdsPhone } }: Patient, number: string) =>
  [phoneNumber, pdsPhone].some((known) => known && withoutBlanks(known) === number);

/**
 * Takes patientId, not the id of the practice's own record by which the inviting routes name the
 * patient.
 */
const caseOfLink = ({ id, patient }: Case): CaseOfLink => ({ caseId: id, patientId: patient.patientId });
