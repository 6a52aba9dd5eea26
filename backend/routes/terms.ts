/*
 * Serves the current terms, and accepts requests that announce JSON whatever their body holds, by
 * never parsing it.
 */
import type { FastifyInstance } from "fastify";
import type { State } from "../state/State";

export function termsRoutes(app: FastifyInstance, state: State): void {
  // The client announces JSON and sends none.
  app.addContentTypeParser("application/json", { parseAs: "string" }, (_request, _body, done) => done(null));

  app.post("/terms/fetchLatestTerm", () => ({ term: state.terms }));
}
