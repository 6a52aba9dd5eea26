import type { Id, OrganisationEntry } from "../records/UserRecord";
import { isApp } from "./device";
import { openPage } from "./openPage";
import { path } from "./path";

/** A page of the client: served in a browser, a file beside this one in the phone application. */
export function pageAddress(page: string, organisationId?: Id): string {
  const address = isApp() ? path`./${page}.html` : path`/${page}`;
  return organisationId === undefined ? address : address + path`?id=${organisationId}`;
}

export type RoleInOrganisation = Pick<OrganisationEntry, "id" | "isDoctor" | "isDoctorAssistant" | "isSpecialist">;

/** The page where the user's role in the organisation is at home. */
export function rolePageAddress(type: "practice" | "service" | "ccg", role: RoleInOrganisation): string {
  switch (type) {
    case "practice":
      return pageAddress(role.isDoctor || role.isDoctorAssistant ? "doctor" : "practices", role.id);
    case "service":
      return pageAddress(role.isSpecialist ? "specialist" : "services", role.id);
    case "ccg":
      return pageAddress("ccgs", role.id);
  }
}

/** In the address of the sign-in page that follows a sign-out which the server did not confirm. */
export const SIGN_OUT_ERROR = "logout_error";

export function openSignInPage(): void {
  openPage(isApp() ? pageAddress("index") : "/");
}

/** Only under this address does a session that may still be open not lead straight back to its page. */
export function openSignInPageAfterError(): void {
  openPage(`${isApp() ? pageAddress("index") : "/login/auth"}?${SIGN_OUT_ERROR}`);
}

/** In the phone application the session alone knows which organisation was chosen. */
export function openOrganisationPage(page: string, organisationId: Id): void {
  openPage(isApp() ? pageAddress(page) : pageAddress(page, organisationId));
}
