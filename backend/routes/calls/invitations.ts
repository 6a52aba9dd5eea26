import type { FastifyInstance, FastifyRequest } from "fastify";
import { texts } from "../../fields";
import { acceptInvitation, invite, nextInviteTime, startVideoCall } from "../../state/calls/invitations";
import { existingCase, readableCase } from "../../state/cases/caseAccess";
import { caseSteps, type Situation } from "../../state/cases/caseSteps";
import { Refusal } from "../../state/Refusal";
import type { State } from "../../state/State";

/** How a referrer and a specialist meet in a video call. */
export function invitationRoutes(app: FastifyInstance, state: State): void {
  const situationOf = ({ session: { person }, body }: FastifyRequest): Situation => ({
    state,
    person,
    consultation: readableCase(state, person, texts(body, "id").id),
  });

  app.post("/consultation/sendInvitation", (request) => {
    const situation = situationOf(request);
    return { success: invite(situation), nextInviteTime: nextInviteTime(situation.consultation) };
  });

  // The referrer's page and the specialist's ask for it under different names.
  for (const url of ["/consultation/startVideocall", "/consultation/createBookingVideocall"]) {
    app.post(url, (request) => ({ success: startVideoCall(situationOf(request)) }));
  }

  app.post("/consultation/cancelInvitation", (request) => ({ success: caseSteps.closeRoom(situationOf(request)) }));

  app.post("/consultation/acceptInvitation", ({ session: { person }, body }) => {
    // Once its referrer has cancelled, it is no longer theirs to read.
    const consultation = existingCase(state, texts(body, "id").id);
    // The client reads nothing but the status.
    if (!acceptInvitation({ state, person, consultation })) {
      throw new Refusal(400, "Somebody else has accepted, or the call was cancelled.");
    }
    return { success: true };
  });
}
