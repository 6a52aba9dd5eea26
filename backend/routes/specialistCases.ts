import type { FastifyInstance } from "fastify";
import { texts } from "../fields";
import { serviceCase } from "../state/caseAccess";
import { announce } from "../state/caseNews";
import { describeCase } from "../state/caseRecord";
import { caseSettingsOf } from "../state/choice";
import { answersOn } from "../state/formAnswers";
import { Refusal } from "../state/Refusal";
import type { State } from "../state/State";

/** How a specialist takes a case and answers it. */
export function specialistCaseRoutes(app: FastifyInstance, state: State): void {
  app.post("/consultation/claim", ({ session: { person }, body }, reply) => {
    const wanted = serviceCase(state, person, texts(body, "id").id);
    // The client tells the two refusals apart by the text alone.
    if (wanted.specialist === person) return reply.code(400).type("text/plain").send("claim the case repeatedly");
    if (!wanted.claim(person)) return reply.code(400).type("text/plain").send("case cannot be claimed");
    announce(state, wanted);
    return { call: describeCase(state, person, wanted) };
  });

  // The first report, and the answer to a further question.
  for (const [url, outcomeField] of [
    ["/consultation/summary", "outcome"],
    ["/consultation/answer", "outcomeId"],
  ] as const) {
    app.post(url, ({ session: { person }, body }) => {
      const { id, [outcomeField]: outcomeId } = texts(body, "id", outcomeField);
      const answered = serviceCase(state, person, id);
      const { specialistOutcomes = [], outputForm } = answered.choice ? caseSettingsOf(answered.choice) : {};
      const outcome = specialistOutcomes.find((each) => String(each.id) === outcomeId);
      if (!outcome) throw new Refusal(400, "A report needs an outcome.");
      const fields = answersOn(outputForm, (field) => texts(body, `fields_${field}`)[`fields_${field}`]);
      const success = answered.answer(person, outcome, fields);
      if (success) announce(state, answered, "completeSummarisation");
      return { success };
    });
  }
}
