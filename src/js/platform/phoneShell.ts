import { facility } from "./facility";

/** A page that lies over the application until it is closed. */
export type InAppPage = {
  onMessage(listener: (data: unknown) => void): void;
  onExit(listener: () => void): void;
  close(): void;
};

/**
 * The phone application around the page. It also raises the document's events "deviceready", "backbutton", "pause"
 * and "resume".
 */
export type PhoneShell = {
  /** As the phone writes it, "iOS" or "Android". */
  platform: string;
  /** The system's version, such as "17.4.1". */
  version: string;
  /** The target "_blank" shows the address over the application, "_system" hands it to the phone. */
  openInApp?(address: string, target: string, options?: string): InAppPage;
  /** The phone's own browser, shown inside the application. */
  systemBrowserView?: { isAvailable(): Promise<boolean>; show(address: string): void };
  /** Lets the web view send the session's cookie to this host. */
  injectCookie?(host: string): Promise<void>;
};

export const phoneShell = facility("phoneShell", null);

// Every page starts on the shell's ready event. Without a shell the document's own readiness raises it.
globalThis.document?.addEventListener("DOMContentLoaded", () => {
  if (!phoneShell()) document.dispatchEvent(new Event("deviceready"));
});
