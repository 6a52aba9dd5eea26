/*
 * Serves the clinician's side of a video consultation, from its beginning and the invitation to
 * its end, together with the lists of past and running ones. Routes that name a consultation find
 * it through `consultationOf`, which checks whose it is, and then change that shared `Interaction`
 * in place. Admitting and ending are announced from here, so that open pages ask again; saving
 * notes is not. The order is kept by the interaction itself: nobody is admitted before somebody
 * waits, and it enters the lists once the patient is invited.
 */
import type { FastifyInstance, FastifyRequest } from "fastify";
import type { ListPage } from "../../../src/js/common/records/ListPage";
import type {
  LiveVirtualConsultation,
  PatientInteraction,
  VirtualConsultation,
} from "../../../src/js/common/records/patients/PatientInteraction";
import { texts } from "../../fields";
import { describePage } from "../../paging";
import type { Interaction } from "../../state/patients/Interaction";
import {
  announceInteraction,
  describeInteraction,
  describeLiveConsultation,
  describePastConsultation,
  interactionsOf,
  ownInteraction,
} from "../../state/patients/interactions";
import { beginInteraction, invitePatient } from "../../state/patients/patientInvitations";
import { bareNumber } from "../../state/patients/patientLookUp";
import type { Person } from "../../state/people/people";
import { Refusal } from "../../state/Refusal";
import type { State } from "../../state/State";

/**
 * It carries both ids, and `consultationOf` refuses a pair that does not belong together.
 */
const CONSULTATION = "/patients/interactions/videoconference/:patientId/:id";

/** A clinician talks with a patient, outside any case. */
export function videoConsultationRoutes(app: FastifyInstance, state: State): void {
  app.post("/patients/interactions/videoconference/:patientId", ({ session: { person }, params, body }) => {
    const { patientId } = texts(params, "patientId");
    return describeInteraction(state, beginInteraction(state, person, "videoconference", patientId, body));
  });

  app.get(CONSULTATION, (request): PatientInteraction => describeInteraction(state, consultationOf(request)));

  app.post(CONSULTATION, (request) => {
    const { phoneNumber, emailAddress, proxyName, ...chosen } = texts(
      request.body,
      "phoneNumber",
      "emailAddress",
      "recorded",
      "proxy",
      "proxyName",
    );
    const consultation = consultationOf(request);
    // `recorded` and `proxy` arrive as text, and anything but "true" counts as no. A name typed
    // without `proxy` is dropped, because spreading `false` adds no field.
    invitePatient(state, consultation, {
      phoneNumber,
      emailAddress,
      recorded: chosen.recorded === "true",
      ...(chosen.proxy === "true" && { proxyName }),
    });
    return describeInteraction(state, consultation);
  });

  app.post(`${CONSULTATION}/admit`, (request) => {
    const consultation = consultationOf(request);
    // If `admit()` reports false, a consultation that is already "Engaged" still passes, so
    // admitting twice is no error. Any other status ends in the 400.
    const isAdmitted = consultation.admit() || consultation.status === "Engaged";
    if (!isAdmitted) throw new Refusal(400, "Nobody is in the waiting room.");
    announceInteraction(state, consultation);
    return describeInteraction(state, consultation);
  });

  /** Nothing is pushed: the page that they are typed on would fetch them back. */
  app.post(`${CONSULTATION}/notes`, (request) => {
    const consultation = consultationOf(request);
    // The date of the first save stays: notes saved at 10:00 and again at 10:05 keep 10:00 with
    // the later text.
    const { dateCreated = Date.now() } = consultation.roomNotes ?? {};
    consultation.roomNotes = { dateCreated, notes: texts(request.body, "notes").notes };
    return { success: true };
  });

  app.post(`${CONSULTATION}/newnotes`, (request) => {
    const { notes } = texts(request.body, "notes");
    // Text of nothing but spaces is refused; other text is stored untrimmed. Unlike the room's
    // notes, which are replaced, each of these is added to a list.
    if (!notes.trim()) throw new Refusal(400, "There is no text.");
    consultationOf(request).notes.push({ dateCreated: Date.now(), notes });
    return { success: true };
  });

  /** Whoever closes one that has ended changes nothing. */
  app.delete(CONSULTATION, (request) => {
    const consultation = consultationOf(request);
    if (consultation.cancel()) announceInteraction(state, consultation);
    return { success: true };
  });

  app.post("/patients/virtualConsultations", ({ session: { person }, body }): ListPage<VirtualConsultation> => {
    const { filter } = texts(body, "filter");
    // The latest end comes first: with ends at 200 and 100 the comparison gives 100 - 200, which
    // is negative, so 200 leads. A missing end counts as 0 and goes last. `filter` has made a new
    // array, so sorting leaves the state's order alone.
    const found = invitedBy(person)
      .filter(({ isOver, patient }) => isOver && patient.nhsNumber.includes(bareNumber(filter)))
      .sort((one, other) => (other.ended ?? 0) - (one.ended ?? 0));
    const page = describePage(body, found, (each) => describePastConsultation(state, each));
    return { ...page, filter: filter || null };
  });

  app.post("/patients/liveVirtualConsultations/", ({ session }): { items: LiveVirtualConsultation[] } => {
    const running = invitedBy(session.person).filter(({ isOver }) => !isOver);
    return { items: running.map(describeLiveConsultation) };
  });

  function invitedBy(person: Person): Interaction[] {
    // A consultation that was begun without an invitation stays out of both lists, even after it
    // has been closed.
    return interactionsOf(state, person).filter(({ type, invited }) => type === "videoconference" && invited);
  }

  function consultationOf({ session: { person }, params }: FastifyRequest): Interaction {
    const { patientId, id } = texts(params, "patientId", "id");
    const found = ownInteraction(state, person, id);
    // Ids in the path are text, so the patient's is turned into text before comparing. An
    // interaction of another type, or of another patient, is treated as if it did not exist.
    const isMeant = found.type === "videoconference" && String(found.patient.id) === patientId;
    if (!isMeant) throw new Refusal(404, "This patient has no such consultation.");
    return found;
  }
}
