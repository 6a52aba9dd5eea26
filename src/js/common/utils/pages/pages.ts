import type { Id, OrganisationEntry } from "../../records/people/UserRecord";
import { isApp } from "../screen/device";
import { path } from "../server/path";
import { openPage } from "./openPage";

/**
 * A page of the client, at work for an organisation: served in a browser, a file beside this one in the phone
 * application, where the session alone knows the organisation.
 */
export function pageAddress(page: string, organisationId?: Id): string {
  if (isApp()) return path`./${page}.html`;
  return organisationId === undefined ? path`/${page}` : path`/${page}?id=${organisationId}`;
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

/** Also while a session is open. */
export const SIGN_IN_PAGE = "/login/auth";

/** In the address of the sign-in page that follows a sign-out which the server did not confirm. */
export const SIGN_OUT_ERROR = "logout_error";

export function openSignInPage(): void {
  openPage(isApp() ? pageAddress("index") : "/");
}

/** Only under this address does a session that may still be open not lead straight back to its page. */
export function openSignInPageAfterError(): void {
  openPage(`${isApp() ? pageAddress("index") : SIGN_IN_PAGE}?${SIGN_OUT_ERROR}`);
}
