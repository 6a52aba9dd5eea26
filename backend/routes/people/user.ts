/*
 * Serves the signed-in person's own account: the record that describes it, the profile, the photo
 * and several settings. The person comes from the session, and paths that change something under
 * an id go through oneself, which refuses anybody else's. The photo routes instead look up the
 * user whom the path names. Where state.changed is called, it comes after the change to the
 * person.
 */
import type { FastifyInstance, FastifyRequest } from "fastify";
import type { UserRecord } from "../../../src/js/common/records/people/UserRecord";
import { rolePageOf } from "../../askingPage";
import { type Fields, jsonIn, texts } from "../../fields";
import type { Person } from "../../state/people/people";
import { photoOf, saveProfile } from "../../state/people/profile";
import { userRecord } from "../../state/people/userRecord";
import { Refusal } from "../../state/Refusal";
import type { State } from "../../state/State";
import { sendFile } from "../../uploads";

export function userRoutes(app: FastifyInstance, state: State): void {
  const describe = (request: FastifyRequest): UserRecord => userRecord(state, request.session, rolePageOf(request));

  app.get("/user/current", (request): UserRecord => {
    // Built before the flag is cleared, so the first request after signing in reports justSignedIn
    // as true and later ones as false.
    const record = describe(request);
    request.session.justSignedIn = false;
    return record;
  });

  app.post("/user/:id/profile", (request): UserRecord => {
    saveProfile(state.people, oneself(request), request.body as Fields);
    state.changed(request.session.person);
    return describe(request);
  });

  app.post("/api/user/rotate", (request): UserRecord & { id: number } => {
    const { person } = request.session;
    const { photo, id } = person;
    if (!photo) throw new Refusal(404, "This user has no photo.");
    // Stays within 0 to 3: a turn from 3 leads back to 0.
    photo.quarterTurns = (photo.quarterTurns + 1) % 4;
    state.changed(person);
    return { ...describe(request), id };
  });

  for (const url of ["/user/photo/:id/:version", "/user/:id/photo"]) {
    app.get(url, ({ params, query }, reply) => {
      // The path's values are spread last, so a query cannot replace the id. An address without a
      // version in its path may give one in the query.
      const { id, version } = texts({ ...(query as Fields), ...(params as Fields) }, "id", "version");
      const person = state.people.withId(Number(id));
      if (!person) throw new Refusal(404, "There is no such user.");
      // With a version, the address changes with the photo.
      if (version) reply.header("cache-control", "private, max-age=31536000");
      return sendFile(reply, photoOf(person));
    });
  }

  app.get("/user/permissions", ({ session }) => ({ permissions: session.person.rights }));

  app.post("/user/toggleTrainingMode", ({ session: { person } }) => {
    person.trainingMode = !person.trainingMode;
    state.changed(person);
    return { success: true };
  });

  app.post("/user/forgetAllDevices", ({ session: { person } }) => {
    person.forgetDevices();
    state.changed(person);
    return { success: true };
  });

  app.post("/user/:id/updateUserAcceptTerms", (request) => {
    const person = oneself(request);
    person.acceptedTerms = true;
    state.changed(person);
    return { success: true };
  });

  app.post("/user/:id/updateUserInviteTemps", (request) => {
    const person = oneself(request);
    // Read before it is assigned: a list that is refused leaves the old one in place.
    person.inviteTemps = templatesOf(texts(request.body, "temps").temps);
    state.changed(person);
    return { success: true };
  });

  app.post("/user/:id/fcm", (request) => {
    oneself(request).pushTokens.add(texts(request.body, "token").token);
    return { success: true };
  });
}

/** These paths name a user, and nobody may name another one. */
function oneself({ session: { person }, params }: FastifyRequest): Person {
  // Compared as text, so only the plain form passes: for id 7, "7" does and "07" does not.
  if (texts(params, "id").id !== String(person.id)) throw new Refusal(403, "This is somebody else's account.");
  return person;
}

function templatesOf(json: string): string[] {
  const templates = jsonIn(json);
  // An empty list passes, as every holds for no elements; ["a", 1] is refused because of the
  // number.
  if (Array.isArray(templates) && templates.every((template) => typeof template === "string")) return templates;
  throw new Refusal(400, "The templates are a list of texts.");
}
