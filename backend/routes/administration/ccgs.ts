/*
 * Lets people read and configure a commissioning group over HTTP. The routes under a group's path
 * start from the signed-in person's membership of it; those that change something also demand the
 * right to write, hand the body to the state's functions, and then answer with the group as it now
 * stands.
 */
import type { FastifyInstance, FastifyRequest } from "fastify";
import { texts } from "../../fields";
import { changeReports } from "../../state/administration/ccgPractices";
import { ccgOf, configureCcg, describeCcg } from "../../state/administration/ccgs";
import { byName } from "../../state/byName";
import type { Membership } from "../../state/people/memberships";
import { Refusal } from "../../state/Refusal";
import type { State } from "../../state/State";
import { MAX_FORM_BYTES } from "../../uploads";

const CCG_PATH = "/api/admin/ccgs/:ccgId";

/** A commissioning group, for those who manage it. */
export function ccgRoutes(app: FastifyInstance, state: State): void {
  // The person comes from the session and only the group from the path, so a request can't name
  // somebody else.
  const membershipIn = ({ session, params }: FastifyRequest): Membership =>
    ccgOf(state, session.person, texts(params, "ccgId").ccgId);

  function managingIn(request: FastifyRequest): Membership {
    const membership = membershipIn(request);
    if (!membership.rights.canWrite) throw new Refusal(403, "You may not configure this commissioning group.");
    return membership;
  }

  app.get(CCG_PATH, (request) => describeCcg(membershipIn(request)));

  /** Pictures come with it. */
  app.post(`${CCG_PATH}/config`, { bodyLimit: MAX_FORM_BYTES }, (request) => {
    // The right is checked before the body is looked at.
    const managing = managingIn(request);
    configureCcg(state, managing, request.body);
    return describeCcg(managing);
  });

  // The handler doesn't look at which path was used: the body says what is set, and only the first
  // path names a practice.
  for (const path of ["practices/:practiceId", "reportDeliverySetting", "emisReportMode", "systemOneReportMode"]) {
    app.post(`${CCG_PATH}/${path}`, (request) => {
      const managing = managingIn(request);
      // An empty id becomes `undefined`, which makes the change count for all of the group's
      // practices.
      changeReports(state, managing, request.body, texts(request.params, "practiceId").practiceId || undefined);
      return describeCcg(managing);
    });
  }

  /** Whether the practice's own page is open to the group's manager. */
  app.post(`${CCG_PATH}/practices/:practiceId/goPractice`, (request) => {
    const { person } = membershipIn(request);
    // The path gives text, but the key needs a number.
    const id = Number(texts(request.params, "practiceId").practiceId);
    return { success: state.memberships.find(person, { kind: "practice", id }) !== undefined };
  });

  app.get("/api/admin/getAllExternalHospitals", ({ session }) => {
    // Belonging to any one group is enough, since the list is the same for all of them.
    if (state.memberships.of(session.person, "ccg").length === 0) {
      throw new Refusal(403, "You work for no commissioning group.");
    }
    const external = state.services.hospitals().filter((hospital) => hospital.external && !hospital.removed);
    return external.map(({ id, name }) => ({ id, name })).toSorted(byName);
  });
}
