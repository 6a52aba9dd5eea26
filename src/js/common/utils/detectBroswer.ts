import { phoneShell } from "../../platform/phoneShell";

/** Web pages, those of the server itself, and what telephones and mail programs open. */
const OPENED = /^(https?:|\/|tel:|mailto:)/i;

/**
 * Opens a page outside the application and gives back its window, if it has one of its own. The target "_system"
 * leaves the phone application: for "tel:" links and downloads. Settings and stored texts name addresses, too: one
 * that could run as a script or open a file is not followed.
 */
export function openBrowser(address: string, target = "_blank"): Window | null {
  if (!OPENED.test(address)) return null;
  const shell = phoneShell();
  if (shell?.openInApp) {
    shell.openInApp(address, target);
    return null;
  }
  const page = window.open(address, target);
  // Through it, the page could replace this one by a false sign-in.
  if (page) page.opener = null;
  return page;
}

/** The browser's name, with the version for those that are told apart by it. */
export function detectBroswer(): string {
  const { userAgent, appName } = navigator;
  const name = /(opera|chrome|safari|firefox|msie|trident(?=\/))\/?\s*\d+/i.exec(userAgent)?.[1];
  if (!name) return appName;
  if (/trident/i.test(name)) return `IE ${/\brv[ :]+(\d+)/.exec(userAgent)?.[1] ?? ""}`;
  // Browsers built on Chrome's engine call themselves Chrome first.
  const [, ownName, version] = (name === "Chrome" && /\b(OPR|Edge)\/(\d+)/.exec(userAgent)) || [];
  return ownName ? `${ownName.replace("OPR", "Opera")} ${version}` : name;
}
