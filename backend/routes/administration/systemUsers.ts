/*
 * Serves the search for users and the changes to their accounts, places and rights. A request
 * first passes the hook that demands the right to look after users. Most changes are then
 * registered through addChange(), which finds the user in the path, runs the change and answers
 * with the user described anew; addChangeAt() adds the organisation that the rest of the path
 * names. What a change does, and what it refuses, is up to the functions under state/ that get the
 * administrator along with the person.
 */
import type { FastifyInstance, FastifyRequest } from "fastify";
import type {
  OrganisationUserEntry,
  UserSearchPage,
} from "../../../src/js/common/records/administration/OrganisationUser";
import { choicesIn, textList, texts } from "../../fields";
import { describePage } from "../../paging";
import { oneOf, refuse } from "../../readers";
import { addClinician, giveClinicalRoles, removeClinician } from "../../state/administration/clinicalRoles";
import { organisationWithKey } from "../../state/administration/organisationTree";
import { demandUserAdministration } from "../../state/administration/systemRights";
import {
  createUser,
  saveUser,
  sendTest,
  toggleAccount,
  toggleSmartCard,
  USER_FIELDS,
} from "../../state/administration/userAccounts";
import { type Administering, giveRights, giveSystemRights } from "../../state/administration/userRights";
import { describeUser, describeUserRow, searchUsers, userWithId } from "../../state/administration/users";
import { unlockForOwner } from "../../state/people/accounts";
import { invite } from "../../state/people/newcomers";
import type { Organisation } from "../../state/people/organisations";
import type { State } from "../../state/State";

const USERS = "/api/admin/users";

type UserAnswer = { user: OrganisationUserEntry };

/** How the system's administrators look after its users, wherever these belong. */
export function systemUserRoutes(app: FastifyInstance, state: State): void {
  // Holds for the routes of this Fastify instance, so those below need no such check of their own,
  // and others registered on it would come under the same right. Being async, it needs no done
  // callback, and what it throws becomes the answer.
  app.addHook("onRequest", async ({ session }) => demandUserAdministration(session.person));

  // The wildcard takes keys with slashes in them, such as "12/practices/11". Keyword and paging
  // come in the body.
  app.post(`${USERS}/organisations/*`, ({ params, body }): UserSearchPage => {
    const found = searchUsers(state, keyIn(params), texts(body, "keyword").keyword);
    const { items: users, ...page } = describePage(body, found, (person) => describeUserRow(state, person));
    return { users, ...page };
  });

  app.post(`${USERS}/details`, ({ body }) => describeUser(state, userWithId(state, texts(body, "userId").userId)));

  app.post(
    `${USERS}/`,
    ({ body }): UserAnswer => ({
      user: describeUser(state, createUser(state, texts(body, ...USER_FIELDS))),
    }),
  );

  addChange("POST", "", (administering, { body }) => saveUser(administering, texts(body, ...USER_FIELDS)));
  addChange("POST", "/invitations", ({ person }) => invite(state, person));
  // A toggle, like the next one: sending the same request twice leaves the account as it was.
  addChange("POST", "/status", toggleAccount);
  addChange("POST", "/smartcard", toggleSmartCard);
  addChange("POST", "/type", ({ person }, { body }) => {
    // oneOf() gives nothing back for a text other than these two, and refuse() takes over before
    // accountType is set.
    person.accountType = oneOf("Doctor", "Specialist")(texts(body, "type").type) ?? refuse();
  });
  addChangeAt("POST", "associations", addClinician);
  addChangeAt("DELETE", "associations", removeClinician);
  // A form may send the roles as roles[0], roles[1] and so on, or as roles[].
  addChangeAt("POST", "roles", (administering, organisation, { body }) =>
    giveClinicalRoles(administering, organisation, choicesIn(body, "roles")),
  );
  addChangeAt("POST", "admin", (administering, organisation, { body }) =>
    giveRights(administering, organisation, choicesIn(body, "roles")),
  );

  app.delete("/api/admin/unlockSystemUser/:id", (request) => {
    const { person } = administeringIn(request);
    // It may have ended meanwhile, by itself or by a colleague.
    unlockForOwner(state, person);
    return { success: true, user: describeUser(state, person) };
  });

  app.post("/api/admin/admins/:id/systemPermissions", (request) => {
    const administering = administeringIn(request);
    // Looking after users isn't enough to give rights in the system, so this also gets the
    // administrator, not just the person.
    giveSystemRights(administering, textList(request.body, "permissions"));
    return { success: true, user: describeUser(state, administering.person) };
  });

  app.post(`${USERS}/testcall/:phoneNumber`, ({ params }) => {
    // The id goes out under another name; the rest of the answer, such as the PIN of a call,
    // passes through as it is.
    const { id: twilioCallId, ...answer } = sendTest(state, "call", texts(params, "phoneNumber").phoneNumber);
    return { ...answer, twilioCallId };
  });
  app.post(`${USERS}/testmessage/:phoneNumber`, ({ params }) => {
    const { id: twilioMessageId, ...answer } = sendTest(state, "text", texts(params, "phoneNumber").phoneNumber);
    return { ...answer, twilioMessageId };
  });

  function administeringIn({ session, params }: FastifyRequest): Administering {
    return { state, administrator: session.person, person: userWithId(state, texts(params, "id").id) };
  }

  /** Answers with the user as they are then. */
  function addChange(
    method: "POST" | "DELETE",
    path: string,
    change: (administering: Administering, request: FastifyRequest) => void,
  ): void {
    app.route({
      method,
      url: `${USERS}/:id${path}`,
      handler(request: FastifyRequest): UserAnswer {
        const administering = administeringIn(request);
        // The change works on the person in place and has to be done when it returns: its result
        // is dropped, and a promise would not be awaited before the user is described.
        change(administering, request);
        return { user: describeUser(state, administering.person) };
      },
    });
  }

  /** At the organisation whose key of the tree ends the path. */
  function addChangeAt(
    method: "POST" | "DELETE",
    path: string,
    change: (administering: Administering, organisation: Organisation, request: FastifyRequest) => void,
  ): void {
    // With "admin" as the path, a request that ends in /admin/0/practices/11 hands over the
    // organisation with the key "0/practices/11".
    addChange(method, `/${path}/*`, (administering, request) =>
      change(administering, organisationWithKey(state, keyIn(request.params)), request),
    );
  }
}

/**
 * Fastify keeps what a wildcard has matched under the name "*".
 */
const keyIn = (params: unknown) => texts(params, "*")["*"];
