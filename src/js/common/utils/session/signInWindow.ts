/*
 * Opens a sign-in page of the server, inside the phone application or as a browser popup, and
 * turns its outcome into one promise. A posted result resolves it, closing the window gives null,
 * and a blocked popup gives an error result, so callers can tell it from a user who gave up.
 */
import { type InAppPage, phoneShell } from "../../../platform/phoneShell";
import { SERVER_ADDRESS } from "../server/settings";

type SignInResult = { success?: boolean; error?: boolean; code?: string };

/** What the window's page posts when it is done. */
type WindowMessage = { json?: SignInResult } | null;

const POLL_PERIOD = 1000;

/** Signs in on a page of the server in a window of its own. Nothing comes back when the user closes it. */
export function signInInWindow(page: string): Promise<SignInResult | null> {
  // A relative server address is resolved against the current page, which also yields the origin
  // that messages are checked against.
  const address = new URL(SERVER_ADDRESS + page, window.location.href);
  const openInApp = phoneShell()?.openInApp;
  return openInApp ? inAppPage(openInApp(address.href, "_blank", "location=yes")) : browserWindow(address);
}

function inAppPage(page: InAppPage): Promise<SignInResult | null> {
  return new Promise((resolve) => {
    page.onExit(() => resolve(null));
    page.onMessage((data) => {
      const result = (data as WindowMessage)?.json;
      if (!result) return;
      // Resolved before closing: a null from the exit handler then comes too late to replace the
      // result.
      resolve(result);
      page.close();
    });
  });
}

function browserWindow({ href, origin }: URL): Promise<SignInResult | null> {
  const popup = window.open(href, "_blank", "popup,width=600,height=800");
  if (!popup) return Promise.resolve({ error: true, code: "popupBlocked" });

  return new Promise((resolve) => {
    const finish = (result: SignInResult | null): void => {
      clearInterval(poll);
      window.removeEventListener("message", receive);
      popup.close();
      resolve(result);
    };
    const receive = ({ origin: sender, data }: MessageEvent<WindowMessage>): void => {
      // Any window holding a reference to this one can post to it, so other origins and messages
      // without a result are ignored.
      if (sender === origin && data?.json) finish(data.json);
    };
    // Closing is noticed only by looking, so null can come about a second late.
    const poll = setInterval(() => popup.closed && finish(null), POLL_PERIOD);
    window.addEventListener("message", receive);
  });
}
