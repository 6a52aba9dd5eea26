/*
 * Serves the sign-up form and handles its answers. A refused address brings the same form back
 * with a message and what was typed, while an accepted one leads to a page that points to the
 * mailbox.
 */
import type { FastifyInstance } from "fastify";
import { html, type Markup } from "../../../src/js/common/utils/texts/markup";
import { texts } from "../../fields";
import { sendSmallPage } from "../../smallPage";
import { EMAIL_DOMAINS } from "../../state/people/userRecord";
import type { State } from "../../state/State";

const TITLE = "Sign up to Vornalix";

/**
 * The names stay literal through as const, so that Answers can be typed by them. A name added here
 * must also be added to the texts call of the POST route, or its answer is not read.
 */
const FIELDS = [
  ["firstName", "First name", "text"],
  ["surname", "Surname", "text"],
  ["email", "E-mail address", "email"],
  ["phoneNumber", "Mobile phone number", "tel"],
] as const;

type Answers = Partial<Record<(typeof FIELDS)[number][0], string>>;

/** Newcomers ask for an invitation here; the account itself is set up from the mail. */
export function registrationRoutes(app: FastifyInstance, state: State): void {
  app.get("/registration", (_request, reply) => sendSmallPage(reply, TITLE, form({})));

  app.post("/registration", ({ body }, reply) => {
    const answers = texts(body, "firstName", "surname", "email", "phoneNumber");
    const { email, phoneNumber, ...profile } = answers;
    const username = email.trim().toLowerCase();
    // The @ belongs to the comparison: a domain that merely ends in an accepted one does not pass.
    if (!EMAIL_DOMAINS.some((domain) => username.endsWith(`@${domain}`))) {
      const refusal = `Please use an address at ${EMAIL_DOMAINS.join(" or ")}.`;
      return sendSmallPage(reply, TITLE, form(answers, refusal));
    }
    // An existing user gets no invitation, and nobody learns from the answer that there is one.
    const known = state.people.named(username);
    // Somebody known who has not finished setting up is invited again as the same person; a new
    // name goes in with its profile.
    if (!known?.isOnboarded) state.accountLinks.invite(known ?? { username, profile, phoneNumber });
    return sendSmallPage(
      reply,
      TITLE,
      html`<p>Please look into your mailbox: the link there sets up your account.</p>`,
    );
  });
}

function form(answers: Answers, refusal?: string): Markup {
  return html`<form method="post">
    ${refusal && html`<p role="alert">${refusal}</p>`}
    ${FIELDS.map(
      ([name, label, type]) =>
        html`<label>${label} <input name="${name}" type="${type}" value="${answers[name]}" required></label>`,
    )}
    <button>Sign up</button>
  </form>`;
}
