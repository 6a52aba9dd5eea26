/*
 * Opens a role's page in the phone application, after whatever the session needs first.
 * Administrators are told why they cannot go on, signed out and returned to a fresh sign-in page.
 */
import { openPage, reloadPage } from "../../common/utils/pages/openPage";
import { pageAddress } from "../../common/utils/pages/pages";
import { http } from "../../common/utils/server/http";
import { browserBoxes } from "../../platform/browserBoxes";
import { unexpectedError } from "./unexpectedError";

const NO_ADMINISTRATORS =
  "Administrators and secretaries are not currently able to use the App. Please open Vornalix in your browser or from the desktop app in order to access your administration portal.";

/** The phone application's page for a role, with no screen of the sign-in to come back to. */
export async function openRolePage(role: string): Promise<void> {
  if (role === "admin") {
    browserBoxes().alert(NO_ADMINISTRATORS);
    // A failed logout is swallowed, so that the reload below still happens.
    await http.get("/logout", { isApp: true, manual: true }, { repeatable: false }).catch(() => {});
    reloadPage();
  } else if (role === "doctor") {
    try {
      // The doctor's page opens only once this has succeeded; a failure is shown and the sign-in
      // page reloads.
      await http.post("/user/resetCurrentPractice");
      openPage(pageAddress("doctor"));
    } catch (error) {
      browserBoxes().alert(unexpectedError(error));
      reloadPage();
    }
  } else {
    openPage(pageAddress(role));
  }
}
