import type { FastifyInstance } from "fastify";
import { Refusal } from "./state/Refusal";

const OWN_NAMES = ["127.0.0.1", "localhost"];
const READING = ["GET", "HEAD", "OPTIONS"];

/**
 * Asked for like a page, and yet they end a session, mark something as read, make a folder, send a code or a message, or
 * change a setting.
 */
const CHANGING =
  /^\/(logout|login\/password|consultation\/(read|createPatientFolder|issueAccessCode|requestAccessCode)|(patients|user)\/requestPhoneVerificationCode|user\/\d+\/updateSendOnBoardingReminder|referral\/\d+\/updateApiKey|api\/admin\/sendTieMessage)\b/;

/** Keeps other sites, and whoever uses the browser next, from what is meant for the person signed in. */
export function guard(app: FastifyInstance): void {
  app.addHook("onRequest", async ({ hostname, method, url, headers }) => {
    // Another site's name that was made to lead to this machine.
    if (!OWN_NAMES.includes(hostname)) throw new Refusal(403, "This server answers only to its own machine.");
    // Browsers say who asks; a program of one's own need not.
    const { "sec-fetch-site": site = "none" } = headers;
    const isOwn = site === "same-origin" || site === "none";
    const isChange = !READING.includes(method) || CHANGING.test(url);
    if (isChange && !isOwn) throw new Refusal(403, "Another site can change nothing here.");
  });
  app.addHook("onSend", async (_request, reply) => {
    // An uploader chose the type, and the browser must not make more of a file than that.
    reply.header("x-content-type-options", "nosniff");
    // After signing out, "Back" must ask again who may see a page, and nothing is left of lists and cases.
    if (!reply.hasHeader("cache-control")) reply.header("cache-control", "no-store");
  });
}
