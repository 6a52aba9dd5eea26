/*
 * Moves a case between specialists and the shared inbox. Each route builds a Situation from the
 * session and the id in the body, hands it to one of the case steps and returns the outcome as
 * success.
 */
import type { FastifyInstance, FastifyRequest } from "fastify";
import { texts } from "../../fields";
import { existingCase } from "../../state/cases/caseAccess";
import { caseSteps, type Situation } from "../../state/cases/caseSteps";
import type { State } from "../../state/State";

/** How cases go to and fro between a service's shared inbox and its specialists, by these or by their manager. */
export function caseMoveRoutes(app: FastifyInstance, state: State): void {
  const situationIn = ({ session: { person }, body }: FastifyRequest): Situation => ({
    state,
    person,
    consultation: existingCase(state, texts(body, "id").id),
  });

  app.post("/consultation/release", (request) => {
    const situation = situationIn(request);
    // The same request serves two steps: if specialist 7 has the case, 7 releases it, while 9
    // takes it back from them. A case without a specialist also goes to takeBack, since undefined
    // equals no id.
    const isHolder = situation.consultation.specialist?.id === situation.person.id;
    return { success: (isHolder ? caseSteps.release : caseSteps.takeBack)(situation) };
  });

  app.post("/consultation/assign", (request) => ({
    success: caseSteps.assignTo(situationIn(request), texts(request.body, "specialistId").specialistId),
  }));

  app.post("/consultation/reassign", (request) => ({
    success: caseSteps.reassignTo(situationIn(request), texts(request.body, "specialistId").specialistId),
  }));
}
