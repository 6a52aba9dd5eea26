import type { FastifyInstance } from "fastify";
import { texts } from "../fields";
import { readableCase } from "../state/caseAccess";
import { describeCase } from "../state/caseRecord";
import { caseSteps } from "../state/caseSteps";
import type { State } from "../state/State";

/** How a specialist takes a case and answers it. */
export function specialistCaseRoutes(app: FastifyInstance, state: State): void {
  app.post("/consultation/claim", ({ session: { person }, body }, reply) => {
    const consultation = readableCase(state, person, texts(body, "id").id);
    if (caseSteps.claim({ state, person, consultation })) return { call: describeCase(state, person, consultation) };
    // The client tells the two refusals apart by the text alone.
    const isTheirs = consultation.specialist?.id === person.id;
    const refusal = isTheirs ? "claim the case repeatedly" : "case cannot be claimed";
    return reply.code(400).type("text/plain").send(refusal);
  });

  // The first report, and the answer to a further question.
  for (const [url, outcomeField] of [
    ["/consultation/summary", "outcome"],
    ["/consultation/answer", "outcomeId"],
  ] as const) {
    app.post(url, ({ session: { person }, body }) => {
      const { id, [outcomeField]: outcomeId } = texts(body, "id", outcomeField);
      const consultation = readableCase(state, person, id);
      const answers = (fieldId: string) => texts(body, `fields_${fieldId}`)[`fields_${fieldId}`];
      return { success: caseSteps.answer({ state, person, consultation }, { outcomeId, answers }) };
    });
  }
}
