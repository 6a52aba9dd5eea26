import type { FastifyInstance, FastifyReply, FastifyRequest } from "fastify";
import type { Session } from "./state/people/sessions";
import type { Browser } from "./state/people/signIn";
import { Refusal } from "./state/Refusal";
import type { State } from "./state/State";

export const SESSION_COOKIE = "vornalix_session";
/** Outlives a sign-out, after which other tabs go on with what they show. */
const BROWSER_COOKIE = "vornalix_browser";
const DEVICE_COOKIE = "vornalix_device";
const DEVICE_SECONDS = 90 * 24 * 60 * 60;
const COOKIE = { path: "/", httpOnly: true, sameSite: "lax" } as const;

declare module "fastify" {
  interface FastifyRequest {
    /** The signed-in session; reading it without one answers the request with 401. */
    session: Session;
    /** What the browser still has from earlier, whoever is signed in. */
    browser: Browser;
  }
}

export function recogniseBrowsers(app: FastifyInstance, state: State): void {
  app.decorateRequest("browser", {
    getter(this: FastifyRequest) {
      return { session: state.sessions.any(this.cookies[SESSION_COOKIE]), device: this.cookies[DEVICE_COOKIE] };
    },
  });
  app.decorateRequest("session", {
    getter(this: FastifyRequest) {
      const { session } = this.browser;
      if (!session?.isOpen) throw new Refusal(401, "Nobody is signed in.");
      return session;
    },
  });
}

export function rememberSession(reply: FastifyReply, session: Session): void {
  session.browser = reply.request.cookies[BROWSER_COOKIE] || session.browser;
  reply.setCookie(BROWSER_COOKIE, session.browser, COOKIE);
  reply.setCookie(SESSION_COOKIE, session.id, COOKIE);
}

export function forgetSession(reply: FastifyReply): void {
  reply.clearCookie(SESSION_COOKIE, COOKIE);
}

export function rememberDevice(reply: FastifyReply, device: string): void {
  reply.setCookie(DEVICE_COOKIE, device, { ...COOKIE, maxAge: DEVICE_SECONDS });
}
