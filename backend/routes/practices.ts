import type { FastifyInstance } from "fastify";
import { texts } from "../fields";
import { describePractice } from "../state/people/practiceRecord";
import type { State } from "../state/State";

export const PRACTICE_PATH = "/api/admin/practices/:practiceId";

/** A practice as those who look after it see it. */
export function practiceRoutes(app: FastifyInstance, state: State): void {
  app.get(PRACTICE_PATH, ({ session: { person }, params }) =>
    describePractice(state, person, texts(params, "practiceId").practiceId),
  );
}
