/*
 * Registers the routes by which a case goes on to another service or begins or cancels an
 * addendum, and the two lookups that tell where it could go. Routes that name a case load it
 * through readableCase for the person of the session, and leave the step itself to caseSteps.
 * destinationIn reads the chosen ids from a request body, where an empty string means that nothing
 * was chosen.
 */
import type { FastifyInstance } from "fastify";
import type { ReassignmentRule, ServiceTarget } from "../../../src/js/common/records/services/ServiceTarget";
import { texts } from "../../fields";
import { answersFor, readableCase } from "../../state/cases/caseAccess";
import { caseSteps, type Situation } from "../../state/cases/caseSteps";
import {
  addendumTargets,
  type Destination,
  destinationOf,
  redirectByRule,
  redirectRules,
} from "../../state/cases/redirecting";
import { Refusal } from "../../state/Refusal";
import type { State } from "../../state/State";

/** How a case goes on to others, or comes back for an addendum. */
export function handingOnRoutes(app: FastifyInstance, state: State): void {
  app.get(
    "/api/admin/hospitals/:hospitalId/departments/:departmentId/reassignments/targets",
    ({ session: { person }, params }): { rules: ReassignmentRule[] } => {
      const service = state.services.withId(Number(texts(params, "departmentId").departmentId));
      // An unknown id gets the same 403 as a service for which the person doesn't answer.
      if (!service || !answersFor(state, person, { service })) {
        throw new Refusal(403, "You do not answer for this service.");
      }
      return { rules: redirectRules(state, person, service.id) };
    },
  );

  app.get(
    "/api/admin/hospitals/:hospitalId/call/:caseId/addendum/targets",
    ({ session: { person }, params }): { rules: ServiceTarget[] } => {
      // The returned case isn't used, since the targets depend on the person alone; the call is
      // there for its check that this person may read the case.
      readableCase(state, person, texts(params, "caseId").caseId);
      return { rules: addendumTargets(state, person) };
    },
  );

  app.post("/consultation/reassignDepartment", ({ session: { person }, body }) => {
    const { id, isAddendum } = texts(body, "id", "isAddendum");
    const situation: Situation = { state, person, consultation: readableCase(state, person, id) };
    const destination = destinationIn(body);
    // Only the exact text "true" begins an addendum. This way skips redirectByRule, so
    // beginAddendum checks the right to the destination itself.
    if (isAddendum === "true") return { success: beginAddendum(situation, destination) };
    const redirection = redirectByRule(situation, destination);
    if (!redirection) throw new Refusal(400, "The case can't be redirected there.");
    return { success: caseSteps.sendOn(situation, redirection) };
  });

  app.post("/consultation/cancelAddendum", ({ session: { person }, body }) => {
    const consultation = readableCase(state, person, texts(body, "id").id);
    return { success: caseSteps.cancelAddendum({ state, person, consultation }) };
  });

  /** Without a destination the case stays where it is. */
  function beginAddendum(situation: Situation, destination: Destination): boolean {
    const choice = destination.serviceId ? destinationOf(state, destination) : situation.consultation.choice;
    if (!answersFor(state, situation.person, choice)) throw new Refusal(403, "You do not answer for this service.");
    return caseSteps.beginAddendum(situation, choice);
  }
}

/** The fields' names can begin with a word for what they are about; 0 is no choice. */
export function destinationIn(body: unknown, about?: "reassignment" | "draft"): Destination {
  const idOf = (node: string) => {
    // With "draft" in front, the node "TriageHub" is read from draftTriageHubId; without a word it
    // is triageHubId, with its first letter lowered.
    const name = about ? `${about}${node}Id` : `${node[0]?.toLowerCase()}${node.slice(1)}Id`;
    const { [name]: id = "" } = texts(body, name);
    return id === "0" ? "" : id;
  };
  return {
    serviceId: idOf("Department"),
    pathwayId: idOf("Pathway"),
    triageHubId: idOf("TriageHub"),
    specialistId: idOf("Specialist"),
  };
}
