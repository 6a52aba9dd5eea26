/*
 * Shows what a mailed code stands for and confirms it only when the page's button posts to the
 * same address. Merely opening the link, as a mail program may do by itself, confirms nothing.
 */
import type { FastifyInstance } from "fastify";
import { html } from "../../../src/js/common/utils/texts/markup";
import { texts } from "../../fields";
import { postButton, sendSmallPage } from "../../smallPage";
import type { State } from "../../state/State";

export function confirmationRoutes(app: FastifyInstance, { confirmations }: State): void {
  app.get("/confirm/:code", ({ params }, reply) => {
    const { subject, text } = confirmations.withCode(texts(params, "code").code);
    return sendSmallPage(reply, subject, html`<p>${text}</p>${postButton("Confirm")}`);
  });

  app.post("/confirm/:code", ({ params }, reply) => {
    // Comes first, so that nobody is thanked if it throws.
    confirmations.confirm(texts(params, "code").code);
    return sendSmallPage(reply, "Thank you", html`<p>This is confirmed.</p>`);
  });
}
