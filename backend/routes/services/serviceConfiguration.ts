/*
 * Registers the requests with which a manager configures a service: its settings, its tree of
 * pathways and triage hubs, its intermediate services and its rules of reassignment. A table pairs
 * a method and path with a change, and one handler checks the right to configure, reads the ids
 * from the path and runs the change inside noting. Moving a triage hub stands apart, because its
 * path names no service and the service has to be found from the pathway first. Two small readers
 * turn form texts into switches and positions.
 */
import type { FastifyInstance } from "fastify";
import { COMMUNICATION_OPTIONS } from "../../../src/js/common/utils/cases/settingInheritance";
import { choicesIn, texts } from "../../fields";
import type { State } from "../../state/State";
import { changeIntermediateServices, redirectOutcome } from "../../state/services/intermediateServices";
import { describeRules, dropOwnRules, saveOwnRules, saveServiceRules } from "../../state/services/reassignmentRules";
import { noting } from "../../state/services/serviceChanges";
import { type Managing, serviceManagedBy } from "../../state/services/servicePeople";
import { savePathwaySettings, saveServiceSettings, saveTriageHubSettings } from "../../state/services/serviceSettings";
import {
  createPathway,
  createTriageHub,
  deletePathway,
  deleteTriageHub,
  movePathway,
  moveTriageHub,
  type NewNode,
  serviceOfPathway,
} from "../../state/services/serviceTree";
import { MAX_FORM_BYTES } from "../../uploads";
import { managingIn, SERVICE_PATH } from "./managedServices";

type Ids = Record<"pathwayId" | "triageHubId" | "outcomeId" | "specialistId", string>;

/** What it returns is the answer; without that, the answer is that it was done. */
type Change = (managing: Managing, ids: Ids, body: unknown) => unknown;

/**
 * A key is the method, one space and the path below the service, so the path itself must not
 * contain a space. A change picks from the ids those that its path names.
 */
const CHANGES: Record<string, Change> = {
  "POST /settings": (managing, _ids, body) => saveServiceSettings(managing, body),
  "POST /pathways/:pathwayId/settings": (managing, { pathwayId }, body) =>
    savePathwaySettings(managing, pathwayId, body),
  "POST /pathways/:pathwayId/triagehubs/:triageHubId/settings": (managing, { pathwayId, triageHubId }, body) =>
    saveTriageHubSettings(managing, pathwayId, triageHubId, body),

  "POST /pathways": (managing, _ids, body) => createPathway(managing, newNodeIn(body)),
  "DELETE /pathways/:pathwayId": (managing, { pathwayId }) => deletePathway(managing, pathwayId),
  "POST /updatePathwaySortOrder": (managing, _ids, body) => movePathway(managing, ...positionsIn(body)),
  "POST /pathways/:pathwayId/triagehubs": (managing, { pathwayId }, body) =>
    createTriageHub(managing, pathwayId, newNodeIn(body)),
  "DELETE /pathways/:pathwayId/triagehubs/:triageHubId": (managing, { pathwayId, triageHubId }) =>
    deleteTriageHub(managing, pathwayId, triageHubId),

  "POST /updateIntermediateService": (managing, _ids, body) =>
    changeIntermediateServices(managing, choicesIn(body, "serviceIds")),
  "POST /outcomes/:outcomeId/updateIntermediateOutcome": (managing, { outcomeId }, body) =>
    redirectOutcome(managing, outcomeId, texts(body, "serviceId").serviceId),

  "GET /reassignments": describeRules,
  "POST /reassignments": (managing, _ids, body) => saveOwnRules(managing, body),
  "POST /serviceReassignments": (managing, _ids, body) => saveServiceRules(managing, body),
  "POST /resetToDefaultRules/:specialistId": (managing, { specialistId }) => dropOwnRules(managing, specialistId),
};

/** What a service offers, and how its cases go on. */
export function serviceConfigurationRoutes(app: FastifyInstance, state: State): void {
  for (const [request, change] of Object.entries(CHANGES)) {
    const [method = "", path] = request.split(" ");
    app.route({
      method,
      url: `${SERVICE_PATH}${path}`,
      // New pictures come inside the settings.
      bodyLimit: MAX_FORM_BYTES,
      handler: async (asked) => {
        // Comes before the ids and the body are looked at, so somebody without the right is
        // refused whatever they send.
        const managing = managingIn(state, asked, "canManageConfiguration");
        const ids = texts(asked.params, "pathwayId", "triageHubId", "outcomeId", "specialistId");
        // Null and undefined alone fall back to the plain success; an empty list or false would
        // still be the answer.
        return noting(managing, () => change(managing, ids, asked.body)) ?? { success: true };
      },
    });
  }

  app.post("/api/admin/pathway/:pathwayId/updateTriageHubSortOrder", ({ session: { person }, params, body }) => {
    const { pathwayId } = texts(params, "pathwayId");
    // The path carries no service id, so the pathway leads to its service, and the right is then
    // checked against that very service.
    const { id } = serviceOfPathway(state, pathwayId);
    const service = serviceManagedBy(state, person, String(id), "canManageConfiguration");
    const managing = { state, manager: person, service };
    noting(managing, () => moveTriageHub(managing, pathwayId, ...positionsIn(body)));
    return { success: true };
  });
}

/**
 * An option is offered just when its text is "true": a form with supportsMail "true" and no other
 * option gives true for that one and false for the rest.
 */
function newNodeIn(body: unknown): NewNode {
  const { name, ...options } = texts(body, "name", ...COMMUNICATION_OPTIONS);
  const offered = Object.entries(options).map(([option, isOffered]) => [option, isOffered === "true"]);
  return { ...Object.fromEntries(offered), name };
}

/**
 * Number("") is 0, a valid first position, so an empty text becomes NaN instead of naming the
 * first node. The text "0" is not empty and stays 0; "3" and "1" give [3, 1].
 */
function positionsIn(body: unknown): [from: number, to: number] {
  const { from, to } = texts(body, "from", "to");
  return [Number(from || Number.NaN), Number(to || Number.NaN)];
}
