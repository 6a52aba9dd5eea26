import type { FastifyInstance, FastifyRequest } from "fastify";
import { texts } from "../fields";
import { practiceManagedBy } from "../state/people/managedPractice";
import type { Rights } from "../state/people/memberships";
import type { Organisation } from "../state/people/organisations";
import { describePractice } from "../state/people/practiceRecord";
import type { State } from "../state/State";

export const PRACTICE_PATH = "/api/admin/practices/:practiceId";

/** The practice in the path, for whoever has one of these rights there. */
export function managedPracticeIn(
  state: State,
  { session, params }: FastifyRequest,
  ...rights: (keyof Rights)[]
): Organisation {
  return practiceManagedBy(state, session.person, texts(params, "practiceId").practiceId, ...rights);
}

/** A practice as those who look after it see it. */
export function practiceRoutes(app: FastifyInstance, state: State): void {
  app.get(PRACTICE_PATH, ({ session: { person }, params }) =>
    describePractice(state, person, texts(params, "practiceId").practiceId),
  );
}
