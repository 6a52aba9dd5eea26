/*
 * Registers the same three routes for practices and for managed services: asking for a deletion,
 * listing the requests and cancelling one. `addRequests` holds the handlers, and the function
 * passed to it finds the organisation anew on each request, before the state functions are called.
 */
import type { FastifyInstance, FastifyReply, FastifyRequest } from "fastify";
import { texts } from "../../fields";
import { describePage } from "../../paging";
import { refuseInWord } from "../../refuseInWord";
import {
  cancelDeletion,
  describeDeletionRequest,
  listDeletionRequests,
  requestDeletion,
} from "../../state/cases/deletionRequests";
import { type Organisation, serviceKey } from "../../state/people/organisations";
import { Refusal } from "../../state/Refusal";
import type { State } from "../../state/State";
import { managedPracticeIn, PRACTICE_PATH } from "../practices/practices";
import { managingIn, SERVICE_PATH } from "../services/managedServices";
import { trailFilterIn } from "../trailFilter";

/** Practices and services ask for cases to be deleted, and follow what becomes of that. */
export function deletionRequestRoutes(app: FastifyInstance, state: State): void {
  const practiceIn = (request: FastifyRequest) => managedPracticeIn(state, request, "canRead");
  // The managed service is looked up again by its key as an organisation, so that both kinds fit
  // the same handlers.
  const serviceIn = (request: FastifyRequest) => {
    const service = state.organisations.find(serviceKey(managingIn(state, request, "canRead").service));
    if (!service) throw new Refusal(404, "There is no such service.");
    return service;
  };
  addRequests(PRACTICE_PATH, "/api/admin/practices/practiceDeleteRequest/:practiceId", practiceIn);
  addRequests(SERVICE_PATH, `${SERVICE_PATH}/serviceDeleteRequest`, serviceIn);

  // `newPath` is separate because the address for a practice's new request does not begin with the
  // `path` that the other two routes extend.
  function addRequests(path: string, newPath: string, organisationIn: (request: FastifyRequest) => Organisation) {
    app.post(newPath, (request, reply): FastifyReply | { success: true } => {
      const fields = texts(request.body, "caseId", "patientName", "patientDob", "reasonForDeletion");
      const refusal = requestDeletion(state, request.session.person, organisationIn(request), fields);
      // A refusal comes back as a value, not as an exception; without one the request was
      // accepted.
      return refusal ? refuseInWord(reply, refusal) : { success: true };
    });

    app.post(`${path}/delete/request`, (request) => {
      const requests = listDeletionRequests(state, trailFilterIn(request.body), organisationIn(request));
      return describePage(request.body, requests, describeDeletionRequest);
    });

    app.post(`${path}/cancelRequest/:id`, (request) => {
      cancelDeletion(state, organisationIn(request), texts(request.params, "id").id);
      return { success: true };
    });
  }
}
