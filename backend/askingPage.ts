import type { FastifyRequest } from "fastify";
import { texts } from "./fields";
import type { Desk } from "./state/cases/caseLists";

/** Browsers name the page that a request comes from; the request's own word counts for more. */
export function deskOf({ headers: { referer = "" }, query }: FastifyRequest): Desk {
  const [, page] = /^https?:\/\/[^/]+\/(\w+)(?:\.html)?(?:[?#]|$)/.exec(referer) ?? [];
  return (texts(query, "appId").appId || page) === "specialist" ? "specialist" : "doctor";
}
