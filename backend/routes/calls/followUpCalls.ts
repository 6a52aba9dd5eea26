/*
 * Lets a specialist start and cancel a follow-up call, and lets either side end a video call. Each
 * route first builds a situation from the session's person and the case named in the body, then
 * passes it to one of the caseSteps, whose result becomes the success of the answer.
 */
import type { FastifyInstance } from "fastify";
import { texts } from "../../fields";
import { isOwn, readableCase } from "../../state/cases/caseAccess";
import { currentCall } from "../../state/cases/caseLists";
import { caseSteps, type Situation } from "../../state/cases/caseSteps";
import { describeOpenedCase } from "../../state/cases/openedCase";
import type { Person } from "../../state/people/people";
import type { State } from "../../state/State";

/** Either of the two ends it; both may do so at once. */
function endVideo(situation: Situation): boolean {
  const { person, consultation } = situation;
  // A video case that is past, or still booked, has nothing left to end. That counts as success,
  // so the slower of two who hang up together gets no failure.
  if (consultation.type === "VIDEO" && (consultation.isPast || consultation.stage === "booked")) return true;
  return isOwn(person, consultation) ? caseSteps.hangUp(situation) : caseSteps.finishVideo(situation);
}

/** The specialist rings the referrer again, and ends what goes on by video. */
export function followUpRoutes(app: FastifyInstance, state: State): void {
  const situationOf = (person: Person, body: unknown): Situation => ({
    state,
    person,
    consultation: readableCase(state, person, texts(body, "id").id),
  });

  app.post("/consultation/initiateFollowupCall", ({ session: { person }, body }) => ({
    success: caseSteps.followUp(situationOf(person, body)),
  }));

  app.post("/consultation/cancelFollowupCall", ({ session: { person }, body }) => {
    const success = caseSteps.cancelFollowUp(situationOf(person, body));
    // Looked up after the cancelling, so the answer shows what the specialist is left with.
    const current = currentCall(state, person, "specialist");
    return { success, call: current ? describeOpenedCase(state, person, current) : null };
  });

  /** The status tells whether it can be started again. */
  app.post("/consultation/finishVideocall", ({ session: { person }, body }) => {
    const situation = situationOf(person, body);
    // The properties are evaluated in order, so the status is the one that the ending has left
    // behind.
    return { success: endVideo(situation), status: situation.consultation.status };
  });
}
