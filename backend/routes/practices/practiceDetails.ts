/*
 * Takes a practice's requests for changed details, its accepted agreements, its service exclusions
 * and its API key. The writing routes go through managingIn, which resolves the practice in the
 * path with the right to write, and pass the result to functions of the state that make the
 * change. Listing the services asks only for the right to read, and reading the API key uses the
 * practice of the session in place of one in the path.
 */
import type { FastifyInstance, FastifyRequest } from "fastify";
import type { ApiKey } from "../../../src/js/common/records/practices/ApiKey";
import { choicesIn, texts } from "../../fields";
import { id, listOf, recordOf } from "../../readers";
import { availableServices, excludeServices } from "../../state/practices/exclusions";
import { practiceManagedBy } from "../../state/practices/managedPractice";
import {
  AGREEMENTS,
  acceptAgreement,
  changeApiKey,
  DETAILS,
  requestChange,
} from "../../state/practices/practiceDetails";
import type { State } from "../../state/State";
import { managedPracticeIn, managingPracticeIn, PRACTICE_PATH } from "./practices";

/** What the managers of a practice decide for it. */
export function practiceDetailRoutes(app: FastifyInstance, state: State): void {
  const managingIn = (request: FastifyRequest) => managingPracticeIn(state, request, "canWrite");

  app.post("/api/admin/practices/practiceUpdateRequest/:practiceId", (request) => {
    // Only details that the body itself carries are passed on, so one left out is not mistaken for
    // one emptied. Object() lets a missing body count as naming none.
    const named = Object.keys(DETAILS).filter((name) => Object.hasOwn(Object(request.body), name));
    requestChange(managingIn(request), texts(request.body, ...named));
    return { success: true };
  });

  // A new key in AGREEMENTS brings its own address with it.
  for (const agreement of Object.keys(AGREEMENTS) as (keyof typeof AGREEMENTS)[]) {
    app.post(`/api/admin/practices/${agreement}/:practiceId`, (request) => {
      acceptAgreement(managingIn(request), agreement);
      return { success: true };
    });
  }

  app.get(`${PRACTICE_PATH}/specialities`, (request) =>
    availableServices(state, managedPracticeIn(state, request, "canRead")),
  );

  app.post(`${PRACTICE_PATH}/services/exclusions/:userId`, (request) => {
    const { userId } = texts(request.params, "userId");
    const isForAll = userId === "allUser";
    // For allUser the ids come from the body; otherwise the one in the path is the whole list, and
    // isForAll tells excludeServices which case it is.
    const userIds = isForAll ? choicesIn(request.body, "userIds") : [userId];
    excludeServices(managingIn(request), userIds, choicesIn(request.body, "exclusions"), isForAll);
    return { success: true };
  });

  /** The practice's own choice, which those who join later find, too. */
  app.post(`${PRACTICE_PATH}/specialities/exclusions`, (request) => {
    const managing = managingIn(request);
    const { exclusions, userIds } = closuresIn(request.body);
    excludeServices(managing, userIds.map(String), exclusions.map(String), true);
    return { success: true };
  });

  /** The request names no practice: the session's is meant. */
  app.get("/referral/apiKey", ({ session: { person, current } }): ApiKey => {
    // Even reading the key takes the right to write.
    const { id, settings } = practiceManagedBy(state, person, String(current.currentManagingPracticeId), "canWrite");
    return { id, apiKey: settings?.apiKey ?? null };
  });

  app.get("/referral/:practiceId/updateApiKey/:apiKey", (request) => {
    changeApiKey(managingIn(request), texts(request.params, "apiKey").apiKey);
    return { success: true };
  });
}

const closuresIn = recordOf({ exclusions: listOf(id), userIds: listOf(id) });
