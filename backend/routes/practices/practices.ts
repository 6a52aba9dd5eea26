import type { FastifyInstance, FastifyRequest } from "fastify";
import { texts } from "../../fields";
import type { Rights } from "../../state/people/memberships";
import type { Organisation } from "../../state/people/organisations";
import { practiceManagedBy, type Standing } from "../../state/practices/managedPractice";
import { describePractice } from "../../state/practices/practiceRecord";
import type { Managing } from "../../state/practices/settings";
import type { State } from "../../state/State";

export const PRACTICE_PATH = "/api/admin/practices/:practiceId";

/** The practice in the path, for whoever has one of these standings there. */
export function managedPracticeIn(
  state: State,
  { session, params }: FastifyRequest,
  ...standings: Standing[]
): Organisation {
  return practiceManagedBy(state, session.person, texts(params, "practiceId").practiceId, ...standings);
}

/** The same for whoever changes something there. */
export const managingPracticeIn = (state: State, request: FastifyRequest, right: keyof Rights): Managing => ({
  state,
  manager: request.session.person,
  practice: managedPracticeIn(state, request, right),
});

/** A practice as those who look after it see it. */
export function practiceRoutes(app: FastifyInstance, state: State): void {
  app.get(PRACTICE_PATH, ({ session: { person }, params }) =>
    describePractice(state, person, texts(params, "practiceId").practiceId),
  );
}
