import { facility } from "./facility";

/** The desktop program that shows the web deployment in a window of its own. */
export type HostShell = {
  /** "close" when a case is finished or discarded, "logout" when the session has ended. */
  postMessage(message: "close" | "logout"): void;
};

export const hostShell = facility("hostShell", null);
