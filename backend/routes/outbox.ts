/*
 * Shows what the demo has sent, newest use being to read codes and links without a real phone or
 * mailbox. The same address answers with a page or with JSON, depending on the accept header, and
 * the log addresses lead there too.
 */
import dayjs from "dayjs";
import type { FastifyInstance } from "fastify";
import { html, type Markup } from "../../src/js/common/utils/texts/markup";
import { sendSmallPage } from "../smallPage";
import type { Outbox } from "../state/outbox";
import type { State } from "../state/State";

/**
 * Keyed by the "by" field of an entry; the words head its section.
 */
const KINDS = { text: "Text message", call: "Call", email: "E-mail", engine: "Hospital message", upload: "Upload" };

/** A page for people, its data for programs. */
export function outboxRoutes(app: FastifyInstance, { outbox }: State): void {
  app.get("/demo/outbox", ({ headers: { accept = "" } }, reply) => {
    // Set before the branch, so a cache keeps the page and the JSON apart whichever is sent.
    reply.header("vary", "accept");
    if (!accept.includes("text/html")) return outbox.list();
    const sent = outbox.list().map(describe);
    return sendSmallPage(reply, "Outbox", html`${sent.length > 0 ? sent : "Nothing has been sent yet."}`);
  });

  // Where the telephony provider would keep them.
  for (const log of ["/ie1/monitor/logs/calls", "/console/sms/logs/*"]) {
    app.get(log, (_request, reply) => reply.redirect("/demo/outbox"));
  }
}

function describe({
  by,
  to,
  at,
  subject,
  text,
  html: formatted,
  code,
  link,
}: ReturnType<Outbox["list"]>[number]): Markup {
  // A mail with mark-up is shown in a frame, anything else as preformatted text that keeps its
  // line breaks.
  return html`<section>
    <h2>${KINDS[by]} to ${to}, ${dayjs(at).format("HH:mm")}</h2>
    ${subject && html`<p><strong>${subject}</strong></p>`}
    ${formatted ? mailFrame(formatted) : html`<pre>${text}</pre>`}
    ${code && html`<p>Code: <strong>${code}</strong></p>`}
    ${link && html`<p><a href="${link}" target="_blank">Open the link</a></p>`}
  </section>`;
}

/** Somebody else's mark-up: nothing in it runs, and its links open elsewhere. */
const mailFrame = (formatted: string): Markup => html`
  <iframe
    title="The mail"
    sandbox="allow-popups allow-popups-to-escape-sandbox"
    srcdoc="${`<base target="_blank">${formatted}`}"
  ></iframe>`;
