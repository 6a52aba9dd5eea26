/*
 * Lets members of a commissioning group read and configure it, and gives them a list of external
 * hospitals. The group's own routes find the person's membership through membershipIn and work on
 * that, so a change is described from the same membership it was made through.
 */
import type { FastifyInstance, FastifyRequest } from "fastify";
import { texts } from "../fields";
import { byName, ccgOf, configureCcg, describeCcg } from "../state/administration/ccgs";
import type { Membership } from "../state/people/memberships";
import { Refusal } from "../state/Refusal";
import type { State } from "../state/State";
import { MAX_FORM_BYTES } from "../uploads";

const CCG_PATH = "/api/admin/ccgs/:ccgId";

/** A commissioning group, for those who manage it. */
export function ccgRoutes(app: FastifyInstance, state: State): void {
  const membershipIn = ({ session, params }: FastifyRequest): Membership =>
    ccgOf(state, session.person, texts(params, "ccgId").ccgId);

  app.get(CCG_PATH, (request) => describeCcg(membershipIn(request)));

  /** Pictures come with it. */
  app.post(`${CCG_PATH}/config`, { bodyLimit: MAX_FORM_BYTES }, (request) => {
    const membership = membershipIn(request);
    // Finding the membership is enough to read; changing needs the write right as well.
    if (!membership.rights.canWrite) throw new Refusal(403, "You may not configure this commissioning group.");
    configureCcg(state, membership, request.body);
    return describeCcg(membership);
  });

  app.get("/api/admin/getAllExternalHospitals", ({ session }) => {
    // No group is named in this address, so a membership in one of them suffices.
    if (state.memberships.of(session.person, "ccg").length === 0) {
      throw new Refusal(403, "You work for no commissioning group.");
    }
    const external = state.services.hospitals().filter((hospital) => hospital.external && !hospital.removed);
    return external.map(({ id, name }) => ({ id, name })).toSorted(byName);
  });
}
