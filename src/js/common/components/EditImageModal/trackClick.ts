/*
 * Tracks a click; inside the app the event's name ends in "from App".
 */
import { trackEvent } from "../../mixpanel";
import { isApp } from "../../utils/screen/device";

export const trackClick = (what = ""): void => trackEvent(`Click edit image ${what}${isApp() ? "from App" : ""}`);
