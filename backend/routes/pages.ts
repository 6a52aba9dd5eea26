/*
 * Serves the application's pages and decides who gets which. sendPage is the common way out: it
 * loads the page, applies the policy and lets the caller adapt the text. Routes that need a right
 * check it first and throw a Refusal, which the error handler turns into a redirect to the sign-in
 * or a small page with the message. The sign-in page also carries the address to go to afterwards.
 */
import type { FastifyInstance, FastifyReply, FastifyRequest } from "fastify";
import { html } from "../../src/js/common/utils/texts/markup";
import { texts } from "../fields";
import { REFUSALS, refusalIn, underPolicy } from "../pagePolicy";
import type { PageSource } from "../pageSource";
import { sendSmallPage } from "../smallPage";
import {
  administersSystem,
  homeOf,
  opensAdministration,
  ROLE_PAGES,
  type RolePage,
  readsReports,
  workFor,
} from "../state/people/rolePages";
import { Refusal } from "../state/Refusal";
import type { State } from "../state/State";

/**
 * Page name to the test its visitor must pass. An entry here is enough to get a route with that
 * check.
 */
const SYSTEM_PAGES = {
  vornalixAdmin: opensAdministration,
  users: administersSystem,
  sendMesh: administersSystem,
  reports: readsReports,
};

export function pageRoutes(app: FastifyInstance, state: State, source: PageSource): void {
  async function sendPage(reply: FastifyReply, name: string, adapt = (page: string) => page): Promise<FastifyReply> {
    // The frame stands in for an application that does not exist yet.
    const page = await source.html(source.has(name) ? name : "frame");
    return reply.type("text/html; charset=utf-8").send(adapt(source.onRefusal ? underPolicy(reply, page) : page));
  }

  function sendSignIn(reply: FastifyReply, redirect: string | null): Promise<FastifyReply> {
    return sendPage(reply, "index", (page) => withStartArguments(page, [redirect, true, true]));
  }

  /** The page itself and, as the phone application names it, its file. */
  function addPage(name: string, send: (request: FastifyRequest, reply: FastifyReply) => unknown): void {
    for (const url of [`/${name}`, `/${name}.html`]) app.get(url, send);
  }

  // Other errors are thrown on, so only refusals get a page of their own. For 401 the requested
  // address travels along encoded: "/doctor?id=1" becomes "%2Fdoctor%3Fid%3D1" and keeps its query
  // through the sign-in.
  app.setErrorHandler((error, request, reply) => {
    if (!(error instanceof Refusal)) throw error;
    if (error.statusCode === 401) return reply.redirect(`/login/auth?redirect=${encodeURIComponent(request.url)}`);
    const content = html`<p role="alert">${error.message}</p><p><a href="/">Go to your own page</a></p>`;
    return sendSmallPage(reply.code(error.statusCode), "Vornalix", content);
  });

  app.get("/", ({ browser: { session } }, reply) => {
    if (!session?.isOpen) return sendSignIn(reply, null);
    const home = homeOf(state, session);
    // Somebody signed in but without a home gets the frame, because the sign-in page would lead
    // back here.
    return home ? reply.redirect(home) : sendPage(reply, "frame");
  });
  addPage("index", (_request, reply) => sendSignIn(reply, null));
  app.get("/login/auth", ({ query }, reply) => sendSignIn(reply, ownAddress(texts(query, "redirect").redirect)));
  addPage("welcome", (_request, reply) => sendPage(reply, "welcome"));
  // Whoever a link was sent to has no account.
  addPage("patient", (_request, reply) => sendPage(reply, "patient"));

  for (const name of Object.keys(ROLE_PAGES) as RolePage[]) {
    addPage(name, ({ session, query }, reply) => {
      const { id } = texts(query, "id");
      // Has to come before the page is sent: a refusal thrown here stops the request. An empty id
      // is passed as undefined, not as the 0 that Number would make of it.
      workFor(state, session, name, id ? Number(id) : undefined);
      return sendPage(reply, name);
    });
  }
  for (const [name, isAllowed] of Object.entries(SYSTEM_PAGES)) {
    addPage(name, ({ session }, reply) => {
      if (!isAllowed(session.person)) throw new Refusal(403, "You do not administer the system.");
      return sendPage(reply, name);
    });
  }

  app.post(REFUSALS, ({ body }) => {
    // Without a listener the body isn't even read, and the answer is the same.
    source.onRefusal?.(refusalIn(body));
    return { success: true };
  });

  app.get("/page/zendeskIndex", ({ session }, reply) => {
    const content = html`<p>${session.person.fullname}, you are signed in. You can go back to the help desk.</p>`;
    return sendSmallPage(reply, "Vornalix help desk", content);
  });
}

/** The page's own start call goes without arguments: a deployment fills in where to go next and what it offers. */
function withStartArguments(page: string, values: unknown[]): string {
  const list = values.map((value) => JSON.stringify(value).replaceAll("<", "\\u003c")).join(", ");
  // The replacement is a function because a plain string would have "$&" and the like expanded,
  // and an address may contain them. A page without this exact call comes back unchanged.
  return page.replace("LoginApplication(null)", () => `LoginApplication(${list})`);
}

/** An address from outside may name a page of this server and nothing else. */
function ownAddress(address: string): string | null {
  const here = "http://here";
  // The slash alone isn't enough: "//evil.test" has one, but resolves to another origin than the
  // made-up base. canParse comes before the constructor, which would throw on an address it can't
  // read.
  const isOwn = address.startsWith("/") && URL.canParse(address, here) && new URL(address, here).origin === here;
  return isOwn ? address : null;
}
