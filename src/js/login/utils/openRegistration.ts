/*
 * Opens the registration page in the shell's own browser view where there is one that reports
 * itself available, and otherwise through the general way to open a browser. The address ends in
 * "#app" inside the phone application.
 */
import { openBrowser } from "../../common/utils/detectBroswer";
import { isApp } from "../../common/utils/screen/device";
import { SERVER_ADDRESS } from "../../common/utils/server/settings";
import { phoneShell } from "../../platform/phoneShell";

/** The server's page on which people without an account introduce themselves. */
export async function openRegistration(): Promise<void> {
  const address = `${SERVER_ADDRESS}/registration${isApp() ? "#app" : ""}`;
  const view = phoneShell()?.systemBrowserView;
  if (view && (await view.isAvailable())) view.show(address);
  else openBrowser(address, "_system");
}
