/*
 * Signs people in and out, and lets an administrator act as somebody else. The password comes
 * first; the session it yields may still wait for an access code, which the challenge routes take
 * or send anew. The browser's session may be missing, locked or unfinished, so the routes that run
 * before or after a full sign-in check it themselves. Whenever the session changes, the reply must
 * be told to remember or forget it, or the browser would go on with the old one.
 */
import type { FastifyInstance } from "fastify";
import type { SignInAnswer, VersionCheckAnswer } from "../../../src/js/common/records/people/SignInAnswer";
import { texts } from "../../fields";
import { forgetSession, rememberDevice, rememberSession } from "../../session";
import { personToActAs } from "../../state/administration/powerOverUsers";
import { invite, isAwaited } from "../../state/people/newcomers";
import type { Session } from "../../state/people/sessions";
import { type Browser, describeSession, enterAccessCode, sendAccessCode, signIn } from "../../state/people/signIn";
import { Refusal } from "../../state/Refusal";
import type { State } from "../../state/State";

const OLDEST_VERSION = "2.3.0";

export function loginRoutes(app: FastifyInstance, state: State): void {
  app.post("/api/app/versionCheck", ({ query }): VersionCheckAnswer => {
    const { version } = texts(query, "version");
    // Compares the parts as numbers, so 2.10.0 counts as newer than 2.3.0, which a plain
    // comparison of text would deny.
    return { supported: version.localeCompare(OLDEST_VERSION, "en", { numeric: true }) >= 0 };
  });

  app.get("/login/ajaxSuccess", ({ browser: { session } }): SignInAnswer => {
    return session?.isOpen ? describeSession(state, session) : { success: false };
  });

  app.post("/login/authenticate", ({ body, browser }, reply): SignInAnswer => {
    const { username, password } = texts(body, "username", "password");
    const { answer, session } = signIn(state, username, password, browser);
    // The answer goes back in either case, but there is only something to remember when a session
    // was started.
    if (session) rememberSession(reply, session);
    return answer;
  });

  app.post("/login/challenge", ({ body, browser }): SignInAnswer => {
    const { challenge, code } = texts(body, "challenge", "code");
    return enterAccessCode(state, waitingForCode(browser), challenge, code);
  });

  app.post("/login/rechallenge", ({ body, browser }): SignInAnswer => {
    const { method } = texts(body, "method");
    const session = waitingForCode(browser);
    // Checked before sending, so that asking for a new code does not get round the limit on wrong
    // ones.
    if (session.person.accessCodeAttempts.left === 0) throw new Refusal(429, "Too many access codes were wrong.");
    return sendAccessCode(state, session, method === "mail" ? "mail" : "sms");
  });

  app.post("/login/trustDevice", ({ session }, reply) => {
    rememberDevice(reply, session.person.trustNewDevice());
    return { success: true };
  });

  app.get("/login/password/:username", ({ params }) => {
    const { username } = texts(params, "username");
    const person = state.people.named(username);
    // Called even when nobody has this name, and the answer is the same, so it does not reveal
    // which names exist.
    state.accountLinks.sendReset(username, person);
    // They have no password yet, and look for the way in here.
    if (person?.invited !== undefined && !person.isDisabled && isAwaited(state, person)) invite(state, person);
    if (person) state.journal.record({ event: "reset_password_request", person });
    return { success: true };
  });

  app.post("/login/switch", ({ session, body }, reply) => {
    const person = personToActAs(state, session.person, texts(body, "username").username);
    state.journal.record({ event: "switch_user", person: session.person, actsAs: person });
    // The new session is started with the present one, which it keeps as its administrator's, so
    // that leaving it leads back there without a password.
    rememberSession(reply, state.sessions.start(person, session));
    return { success: true, targetUrl: "/" };
  });

  app.get("/logout/switch", ({ browser: { session } }, reply) => {
    // Of one that is over, or locked, the start page asks for a password.
    if (session?.isOpen) {
      state.sessions.end(session);
      if (session.administrator) rememberSession(reply, session.administrator);
      else forgetSession(reply);
    }
    return reply.redirect("/");
  });

  app.route({
    method: ["GET", "POST"],
    url: "/logout",
    handler({ browser: { session }, query }, reply) {
      // The lock after a long absence keeps what a password alone may open again.
      if (session && texts(query, "manual").manual === "false") {
        // The session is only marked as locked and the browser keeps it. Any other value, or none,
        // ends it for good.
        session.locked = true;
      } else if (session) {
        state.journal.record({ event: "sign_out", person: session.person });
        state.sessions.end(session);
        forgetSession(reply);
      }
      return { success: true };
    },
  });
}

function waitingForCode({ session }: Browser): Session {
  // Covers both a browser without a session and a session that is not waiting for a code.
  if (!session?.accessCode) throw new Refusal(401, "No sign-in waits for an access code.");
  return session;
}
