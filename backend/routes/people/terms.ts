/*
 * Hands out the terms that the state holds, through a single route.
 */
import type { FastifyInstance } from "fastify";
import type { State } from "../../state/State";

export function termsRoutes(app: FastifyInstance, state: State): void {
  app.post("/terms/fetchLatestTerm", () => ({ term: state.terms }));
}
