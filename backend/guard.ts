import type { IncomingHttpHeaders } from "node:http";
import type { FastifyInstance } from "fastify";
import { Refusal } from "./state/Refusal";

const OWN_NAMES = ["127.0.0.1", "localhost"];
const READING = ["GET", "HEAD", "OPTIONS"];

/**
 * Asked for like a page, and yet they end a session, mark something as read or seen, make a folder or a patient's record,
 * send a code or a message, or change a setting.
 */
export const CHANGING_BY_GET = [
  "/logout",
  "/logout/switch",
  "/login/password/:username",
  "/welcome/verifyPhoneNumber/:code",
  "/user/requestPhoneVerificationCode",
  "/user/:id/updateSendOnBoardingReminder",
  "/patients/requestPhoneVerificationCode",
  "/consultation/availableDepartments",
  "/consultation/availableHospitalDepartments",
  "/consultation/createPatientFolder",
  "/consultation/read",
  "/consultation/readDraft/:id",
  "/consultation/readQuestionCase/:id",
  "/consultation/issueAccessCode",
  "/consultation/requestAccessCode",
  "/referral/:practiceId/updateApiKey/:apiKey",
  "/api/images",
  "/api/admin/sendTieMessage/:caseId/:msgType/:hospitalId/:immediately",
];

/** Pages go there themselves. For all others their scripts ask: whatever opens them is a link in somebody's text. */
const OPENED_BY_PAGES = "/logout/switch";

/** Keeps other sites, and whoever uses the browser next, from what is meant for the person signed in. */
export function guard(app: FastifyInstance): void {
  app.addHook("onRequest", async ({ hostname, method, routeOptions, headers }) => {
    // Another site's name that was made to lead to this machine.
    if (!OWN_NAMES.includes(hostname)) throw new Refusal(403, "This server answers only to its own machine.");
    // Browsers say who asks, and for what; a program of one's own need not.
    const { "sec-fetch-site": site = "none", "sec-fetch-dest": destination = "empty" } = headers;
    const isOwn = site === "same-origin" || site === "none";
    // The route that was matched: an address can be spelled in many ways.
    const { url = "" } = routeOptions;
    const isChangeByGet = READING.includes(method) && CHANGING_BY_GET.includes(url);
    const isChange = isChangeByGet || !READING.includes(method);
    if (isChange && !isOwn) throw new Refusal(403, "Another site can change nothing here.");
    // A link that is saved, by Alt and a click, has no destination either.
    const isByScript = destination === "empty" && (headers["sec-fetch-mode"] ?? "cors") === "cors";
    const isMeant = isByScript || (destination === "document" && url === OPENED_BY_PAGES);
    if (isChangeByGet && !isMeant) throw new Refusal(403, "A link can change nothing here.");
  });
  app.addHook("onSend", async (_request, reply) => {
    // An uploader chose the type, and the browser must not make more of a file than that.
    reply.header("x-content-type-options", "nosniff");
    // After signing out, "Back" must ask again who may see a page, and nothing is left of lists and cases.
    if (!reply.hasHeader("cache-control")) reply.header("cache-control", "no-store");
  });
}

/**
 * For what answers before the application does. Programs name no origin, nor do pages that only read from their own. A
 * web server in front says how it was spoken to.
 */
export function isFromOwnPage({ host = "", origin, ...headers }: IncomingHttpHeaders): boolean {
  const isOwnName = OWN_NAMES.includes(host.replace(/:\d+$/, ""));
  const { "x-forwarded-proto": scheme = "http" } = headers;
  return isOwnName && (origin === undefined || origin === `${scheme}://${host}`);
}
