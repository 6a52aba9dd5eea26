import type { FastifyReply } from "fastify";
import { texts } from "./fields";
import { randomToken } from "./state/secrets";

/** Where browsers report what the policy has refused. */
export const REFUSALS = "/demo/refusals";

/** A page loads and runs what this server sends with it, and nothing that got into its text. */
const POLICY = {
  "default-src": "'self'",
  // Medical pictures are decoded by WebAssembly, in workers.
  "script-src": "'self' 'wasm-unsafe-eval'",
  "worker-src": "'self' blob:",
  "style-src": "'self' 'unsafe-inline'",
  "img-src": "'self' data: blob:",
  "media-src": "'self' data: blob:",
  "connect-src": "'self' data: blob:",
  "object-src": "'none'",
  "base-uri": "'none'",
  "form-action": "'self'",
  "frame-ancestors": "'self'",
  "report-uri": REFUSALS,
};

/** Answers the nonce by which an inline script may run. */
export function sendPolicy(reply: FastifyReply): string {
  const nonce = randomToken();
  const sources = { ...POLICY, "script-src": `${POLICY["script-src"]} 'nonce-${nonce}'` };
  const policy = Object.entries(sources).map((directive) => directive.join(" "));
  reply.header("content-security-policy", policy.join("; "));
  return nonce;
}

/** Lets the page's own inline scripts run; to be called before anything from outside is written into it. */
export function underPolicy(reply: FastifyReply, page: string): string {
  const nonce = sendPolicy(reply);
  return page.replaceAll("<script>", `<script nonce="${nonce}">`);
}

export function refusalIn(report: unknown): string {
  const { "csp-report": refusal } = report as { "csp-report"?: unknown };
  const told = texts(refusal, "effective-directive", "blocked-uri", "document-uri");
  return `The policy (${told["effective-directive"]}) refused ${told["blocked-uri"]} in ${told["document-uri"]}`;
}
