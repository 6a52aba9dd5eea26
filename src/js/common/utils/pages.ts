import type { Id } from "../records/UserRecord";
import { isApp } from "./device";
import { openPage } from "./openPage";
import { path } from "./path";

/** A page of the client: served in a browser, a file beside this one in the phone application. */
export function pageAddress(page: string, organisationId?: Id): string {
  const address = isApp() ? path`./${page}.html` : path`/${page}`;
  return organisationId === undefined ? address : address + path`?id=${organisationId}`;
}

export function openSignInPage(): void {
  openPage(isApp() ? pageAddress("index") : "/");
}

/** In the phone application the session alone knows which organisation was chosen. */
export function openOrganisationPage(page: string, organisationId: Id): void {
  openPage(isApp() ? pageAddress(page) : pageAddress(page, organisationId));
}
