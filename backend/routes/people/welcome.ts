/*
 * Serves the pages behind a mailed link, where the code in the path and not a session says who is
 * asking. The usual course is to read the invitation, have a PIN sent to a phone number, check it,
 * and then send the set-up form; a new password goes to a path of its own with the same form.
 */
import type { FastifyInstance } from "fastify";
import type { WelcomeAnswer, WelcomeInvitation } from "../../../src/js/common/records/people/WelcomeInvitation";
import { texts } from "../../fields";
import { describeLink, resetPassword, type SetUpForm, sendPin, setUpAccount } from "../../state/people/accountSetUp";
import type { State } from "../../state/State";

const codeIn = (params: unknown) => texts(params, "code").code;

export function welcomeRoutes(app: FastifyInstance, state: State): void {
  app.get("/welcome/invitations/:code", ({ params }): WelcomeInvitation => describeLink(state, codeIn(params)));

  app.get("/welcome/verifyPhoneNumber/:code", ({ params, query }) => ({
    challenge: sendPin(state, codeIn(params), texts(query, "phoneNumber").phoneNumber),
  }));

  app.post("/welcome/verifyPhoneNumber/:code", ({ params, body }) => {
    describeLink(state, codeIn(params));
    const { verificationCode, answer } = texts(body, "verificationCode", "answer");
    // Here verificationCode carries the challenge and answer the PIN, unlike the routes for a
    // signed-in person's numbers, where verificationCode is the PIN.
    return { success: state.phonePins.provenNumber(verificationCode, answer) !== undefined };
  });

  app.post("/welcome/invitations/:code", ({ params, body }): WelcomeAnswer => {
    return setUpAccount(state, codeIn(params), setUpForm(body));
  });

  app.post("/welcome/password/:code", ({ params, body }): WelcomeAnswer => {
    return resetPassword(state, codeIn(params), setUpForm(body));
  });
}

function setUpForm(body: unknown): SetUpForm {
  // Takes just these texts, so other fields of the body are not passed on.
  return texts(
    body,
    "verificationRequestCode",
    "verificationCode",
    "password",
    "question1",
    "answer1",
    "question2",
    "answer2",
  );
}
