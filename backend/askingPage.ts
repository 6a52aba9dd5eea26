import type { FastifyRequest } from "fastify";
import { texts } from "./fields";
import type { Desk } from "./state/cases/caseLists";
import { ROLE_PAGES, type RolePage } from "./state/people/rolePages";

/** Browsers name the page that a request comes from; the request's own word counts for more. */
export function deskOf(request: FastifyRequest): Desk {
  return (texts(request.query, "appId").appId || pageIn(request)) === "specialist" ? "specialist" : "doctor";
}

/** Nothing for a page that works for no organisation. */
export function rolePageOf(request: FastifyRequest): RolePage | undefined {
  const { app } = texts(request.query, "app");
  const pages = Object.keys(ROLE_PAGES) as RolePage[];
  return pages.find((page) => (app ? ROLE_PAGES[page].app === app : page === pageIn(request)));
}

function pageIn({ headers: { referer = "" } }: FastifyRequest): string | undefined {
  return /^https?:\/\/[^/]+\/(\w+)(?:\.html)?(?:[?#]|$)/.exec(referer)?.[1];
}
