import type { FastifyInstance } from "fastify";
import { html } from "../../src/js/common/utils/texts/markup";
import { signIns } from "../demo/people";
import { sendSmallPage } from "../smallPage";

/** The password is told to whoever has started the demonstration, and to nobody else who finds the page. */
export function demoPeopleRoutes(app: FastifyInstance): void {
  app.get("/demo/people", (_request, reply) => {
    const people = signIns().map(
      ({ username, fullname, shows }) => html`<dt>${username}</dt><dd>${fullname}: ${shows}</dd>`,
    );
    return sendSmallPage(
      reply,
      "People",
      html`<p>All of them have the password that <code>npm start</code> has printed.</p><dl>${people}</dl>`,
    );
  });
}
