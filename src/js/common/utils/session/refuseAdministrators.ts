import { browserBoxes } from "../../../platform/browserBoxes";

const NO_ADMINISTRATORS =
  "Administrators are not currently able to use the App. Please open Vornalix in your browser in order to access your administration portal.";

/** The phone application has no pages for those who administer an organisation. */
export function refuseAdministrators(): void {
  browserBoxes().alert(NO_ADMINISTRATORS);
}
