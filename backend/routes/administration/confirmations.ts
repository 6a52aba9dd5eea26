import type { FastifyInstance } from "fastify";
import { html } from "../../../src/js/common/utils/texts/markup";
import { texts } from "../../fields";
import { sendSmallPage } from "../../smallPage";
import type { State } from "../../state/State";

/** Opening the link is no answer yet: programs that check mails for dangers open it, too. */
export function confirmationRoutes(app: FastifyInstance, { confirmations }: State): void {
  app.get("/confirm/:code", ({ params }, reply) => {
    const { subject, text } = confirmations.withCode(texts(params, "code").code);
    return sendSmallPage(reply, subject, html`<p>${text}</p><form method="post"><button>Confirm</button></form>`);
  });

  app.post("/confirm/:code", ({ params }, reply) => {
    confirmations.confirm(texts(params, "code").code);
    return sendSmallPage(reply, "Thank you", html`<p>This is confirmed.</p>`);
  });
}
