/*
 * Plays the sign-in windows of two identity providers. Each one shows a form with the users it
 * knows, checks the chosen user's password, asks its own isEnough whether that will do, and then
 * remembers the session. Outcomes go to the page that opened the window as a message, except for a
 * wrong password, which brings the form back.
 */
import type { FastifyInstance, FastifyReply } from "fastify";
import { html, type Markup } from "../../../src/js/common/utils/texts/markup";
import { texts } from "../../fields";
import { underPolicy } from "../../pagePolicy";
import { rememberSession } from "../../session";
import { sendSmallPage } from "../../smallPage";
import type { Person } from "../../state/people/people";
import { type Browser, identify, needsAccessCode, sessionFor } from "../../state/people/signIn";
import type { State } from "../../state/State";
import { randomToken } from "../../state/secrets";

type Provider = {
  url: string;
  title: string;
  /** What people identify themselves with. */
  means: string;
  /**
   * Decides both who is offered in the form and who may sign in through it.
   */
  knows(person: Person): boolean;
  /** It takes nothing more to sign this person in. */
  isEnough(person: Person, browser: Browser): boolean;
};

/** The outside services that vouch for people, in a window of their own. Here their users are the demonstration's. */
export function identityProviderRoutes(app: FastifyInstance, state: State): void {
  addProvider({
    url: "/oauth/popup",
    title: "NHSMail",
    means: "Mailbox",
    knows: () => true,
    isEnough: (person, browser) => !needsAccessCode(person, browser),
  });
  addProvider({
    url: "/cis2/popup",
    title: "NHS Care Identity",
    means: "Smart card",
    knows: ({ smartCard }) => smartCard !== undefined,
    isEnough: isCardLinked,
  });

  function addProvider({ url, title, means, knows, isEnough }: Provider): void {
    // A function, so that each request sees the people and cards of that moment and not those at
    // start-up.
    const users = () => state.people.list().filter(knows);

    app.get(url, (_request, reply) => sendSmallPage(reply, title, signInForm(means, users())));

    app.post(url, ({ body, browser }, reply) => {
      const { username, password } = texts(body, "username", "password");
      const isUser = users().some((user) => user.username === username);
      // Somebody this provider doesn't know is never passed on to identify, and gets the same
      // message as for a wrong password.
      const identified = isUser ? identify(state, username, password) : undefined;
      if (!identified || identified.refusal === "badCredentials") {
        return sendSmallPage(reply, title, signInForm(means, users(), "The password is not correct."));
      }
      const { person, refusal } = identified;
      // Other refusals can't be mended by typing again, so the opener is told their code instead.
      if (!person) return tellOpener(reply, { error: true, code: refusal });
      // The password was right but isn't sufficient here, and no session is remembered. Both
      // providers use this code.
      if (!isEnough(person, browser)) return tellOpener(reply, { error: true, code: "cis2ServerError" });
      // Has to happen before tellOpener, which sends the reply.
      rememberSession(reply, sessionFor(state, person, browser.session));
      return tellOpener(reply, { success: true });
    });
  }

  /** Whoever is signed in already links the card to the account by using it. */
  function isCardLinked(person: Person, { session }: Browser): boolean {
    const { smartCard } = person;
    // Linking needs an open session of the same person. Signed out, a first use of the card leaves
    // it without an id and is turned down; signed in, it receives one and is accepted from then
    // on. An existing id is never replaced.
    if (smartCard && !smartCard.uuid && session?.isOpen && session.person.id === person.id) {
      smartCard.uuid = randomToken();
      state.changed(person);
    }
    return smartCard?.uuid !== undefined;
  }
}

function signInForm(means: string, users: Person[], refusal?: string): Markup {
  return html`<form method="post">
    ${refusal && html`<p role="alert">${refusal}</p>`}
    <label>${means}
      <select name="username">
        ${users.map(({ username, fullname }) => html`<option value="${username}">${fullname}</option>`)}
      </select>
    </label>
    <label>Password <input name="password" type="password" required autofocus></label>
    <button>Sign in</button>
  </form>`;
}

/** The outcome holds only codes of our own: nothing in it can end the script. */
function tellOpener(reply: FastifyReply, outcome: { success: true } | { error: true; code: string }): FastifyReply {
  // Naming our own origin as the target keeps the message from an opener on another site. Without
  // an opener nothing is sent.
  const script = `opener?.postMessage({ json: ${JSON.stringify(outcome)} }, location.origin)`;
  const page = underPolicy(reply, `<!doctype html><script>${script}</script>`);
  return reply.type("text/html; charset=utf-8").send(page);
}
