/*
 * Lets system administrators set up, pause and test the delivery of reports to practices over
 * MESH, and look through its audit. A hook checks the right first, then the handlers turn the ids
 * in the path into organisations and hand the work to functions on the shared state. After a
 * change, the handlers for settings describe what is stored afresh, so the answer shows the
 * outcome and not what was posted.
 */
import { setTimeout as pass } from "node:timers/promises";
import type { FastifyInstance, FastifyRequest } from "fastify";
import type { AuditPage } from "../../../src/js/common/records/cases/AuditRecord";
import { texts } from "../../fields";
import { describePage } from "../../paging";
import { isOutdated } from "../../recordVersion";
import { demandSystemRight } from "../../state/administration/systemRights";
import { auditMesh, describeMeshEntry } from "../../state/cases/auditTrail";
import { sendAgain, sendTest, TEST_FIELDS } from "../../state/cases/meshReports";
import { describePerson } from "../../state/patients/patientLookUp";
import type { Organisation, OrganisationKind } from "../../state/people/organisations";
import type { Managing } from "../../state/practices/settings";
import { changeToC, describeToC, MAILBOX_ERROR, saveToC, switchGroup } from "../../state/practices/transferOfCare";
import { Refusal } from "../../state/Refusal";
import type { State } from "../../state/State";
import { systemFilterIn } from "../trailFilter";

/** How practices get their reports over MESH, and what went to them. */
export function transferOfCareRoutes(app: FastifyInstance, state: State): void {
  // Runs before the body is parsed and before the handlers, which therefore make no check of this
  // right themselves.
  app.addHook("onRequest", async ({ session }) => demandSystemRight(session.person, "canAdministerSystem"));

  app.get("/api/admin/getCcgToCIntegrationConfig/:ccgId", (request) => describeGroup(groupIn(request)));

  app.post("/api/admin/saveCcgToCIntegrationConfig/:ccgId", (request) => {
    const ccg = groupIn(request);
    // Just the text "true" switches the group on; anything else switches it off.
    switchGroup(state, request.session.person, ccg, texts(request.body, "available").available === "true");
    return { success: true, ...describeGroup(ccg) };
  });

  app.get("/api/admin/getPracticeToCIntegrationConfig/:practiceId", (request) => describeToC(managingIn(request)));

  app.post("/api/admin/savePracticeToCIntegrationConfig/:ccgId/:practiceId", (request, reply) => {
    const managing = managingIn(request);
    const ccg = groupIn(request);
    // The path names both ids, and a practice can belong to several groups, so the one given must
    // be among them.
    if (!managing.practice.ccgIds?.includes(ccg.id)) throw new Refusal(400, "The practice belongs to another group.");
    const stored = describeToC(managing);
    // Has to come before saving. The 412 carries the stored settings, whose version the client can
    // use for its next attempt.
    if (isOutdated(request, stored)) return reply.code(412).send(stored);
    const success = saveToC(managing, texts(request.body, "meshMailboxId", "workflowId", "notifyEmail"));
    // Described again after the save, so that the new version goes out. The ccgId stands last to
    // override the described one, and so the answer names the group from the path.
    return { success, ...(!success && { error: MAILBOX_ERROR }), ...describeToC(managing), ccgId: ccg.id };
  });

  for (const [path, step] of [
    ["pausePracticeToCIntegration", "pause"],
    ["restartPracticeToCIntegration", "restart"],
    // By the id of the stored settings, which is their practice's.
    ["disableCcgToCIntegrationConfig", "disable"],
  ] as const) {
    app.post(`/api/admin/${path}/:practiceId`, (request) => {
      const managing = managingIn(request);
      // The change must run before the description beside it. When there is nothing to pause,
      // success is false and the settings are still described.
      return { success: changeToC(managing, step), ...describeToC(managing) };
    });
  }

  app.post("/api/admin/sendVerifyEmailToMESHMailbox/:ccgId", async ({ body }) => {
    await pass(state.connectionTime);
    // An unknown mailbox is an ordinary answer with success false, not a refusal with an error
    // status.
    const isKnown = state.meshQueue.mailboxes.has(texts(body, "meshMailboxId").meshMailboxId);
    return isKnown ? { success: true } : { success: false, error: MAILBOX_ERROR };
  });

  app.post("/api/admin/sendToCMessage", async ({ session, body }) => {
    await pass(state.connectionTime);
    return sendTest(state, session.person, texts(body, ...TEST_FIELDS));
  });

  // When sending works, error is undefined and JSON leaves it out, so the client gets an empty
  // result.
  app.post("/api/admin/meshMessage/resend", ({ session, body }) => ({
    result: { error: sendAgain(state, session.person, texts(body, "id").id) },
  }));

  app.post(
    "/api/admin/system/tocAuditRecord",
    ({ body }): AuditPage => describePage(body, auditMesh(state, systemFilterIn(body)), describeMeshEntry),
  );

  app.get("/patients/profile", ({ query }) => {
    const { birthday: dob, ...details } = texts(query, "firstName", "surname", "birthday", "gender");
    // Two matches count as none: a second person found makes the details ambiguous, and no patient
    // is shown.
    const [found, another] = state.register.search({ ...details, dob }, false);
    return found && !another ? { success: true, patient: describePerson(found) } : { success: false };
  });

  function managingIn(request: FastifyRequest): Managing {
    return { state, manager: request.session.person, practice: organisationIn(request, "practice") };
  }

  // A constant declared below the routes that use it, which works because handlers run after this
  // function has finished.
  const groupIn = (request: FastifyRequest): Organisation => organisationIn(request, "ccg");

  function organisationIn(
    { params }: FastifyRequest,
    kind: Extract<OrganisationKind, "practice" | "ccg">,
  ): Organisation {
    // The kind selects the path parameter: "ccg" reads ccgId and "practice" reads practiceId.
    const { [`${kind}Id` as const]: id } = texts(params, "practiceId", "ccgId");
    const organisation = state.organisations.find({ kind, id: Number(id) });
    if (!organisation) throw new Refusal(404, "There is no such organisation.");
    return organisation;
  }

  function describeGroup({ id }: Organisation) {
    // Undefined means never switched and false means switched off. Testing for truth instead would
    // make a group that is off look like one without a setting.
    const available = state.tocGroups.get(id);
    return { ccgId: id, ...(available !== undefined && { config: { available } }) };
  }
}
