/*
 * Signs a user in to e-RS with a smart card and out again. The steps build on each other: the card
 * is prompted for, its token opens a professional session, and the token and session key then go
 * with the chosen organisation and function. Reference data is read for the same session.
 */
import type { FastifyInstance } from "fastify";
import type { ErsReferenceData } from "../../../src/js/common/records/cases/ErsReferenceData";
import { texts } from "../../fields";
import { chooseErsRole, openErsSession, readReferenceData, readSmartCard } from "../../state/people/ersSession";
import type { State } from "../../state/State";

export function ersRoutes(app: FastifyInstance, state: State): void {
  app.post("/api/ers/promptForSmartcardToken", ({ session }) => {
    readSmartCard(state, session);
    return { success: true };
  });

  app.post("/api/ers/createProfessionalSession", ({ session, body }) => {
    return openErsSession(session, texts(body, "token").token);
  });

  app.post("/api/ers/selectProfessionalSession", ({ session, body }) => {
    return chooseErsRole(session, texts(body, "token", "sessionKey"), texts(body, "orgIdentifier", "businessFunction"));
  });

  app.get("/api/ers/retrieveReferenceData", ({ session, query }): ErsReferenceData => {
    return readReferenceData(state, session, texts(query, "codeType").codeType);
  });

  app.post("/api/ers/deleteProfessionalSession", ({ session }) => {
    // Gives up the role alone; the user stays signed in here.
    session.ersRole = null;
    return { status: 200 };
  });
}
