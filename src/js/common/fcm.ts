/*
 * Connects the phone's push service to the application. `setupFcm` has to run first, as it keeps
 * the handle that `setBadgeCount` uses. A token is dispatched as an action; a notification goes
 * through `receive`, which may put a question to the user, and then to `followEvent`, which
 * follows a link, fetches a list or opens a store.
 */
import { phoneShell } from "../platform/phoneShell";
import { type PushHandle, type PushNotification, type PushOptions, push } from "../platform/push";
import { confirmed } from "./actions/confirmed";
import { openBrowser } from "./utils/detectBroswer";
import { followLink } from "./utils/pages/history";
import { path } from "./utils/server/path";
import { ANDROID_STORE_ADDRESS, IOS_STORE_ADDRESS } from "./utils/server/settings";
import { withoutSecrets } from "./utils/store/actionLog";
import type { Dispatch } from "./utils/store/buildActions";

/** What the server sends along with a notification. */
type PushNotificationPayload = {
  event?: string;
  /** JSON */
  "event-args"?: string;
  /** The application was in use when the notification arrived. */
  foreground?: boolean;
  title?: string;
  message?: string;
};

const OPTIONS: PushOptions = {
  android: { forceShow: false, clearBadge: true },
  ios: { alert: true, badge: true, sound: true, clearBadge: true },
};

/**
 * Stays undefined outside the phone application, where `setBadgeCount` then does nothing.
 */
let pushNotification: PushHandle | undefined;

/** Registers the phone for push notifications and follows them; does nothing outside the phone application. */
export function setupFcm(dispatch: Dispatch): void {
  const phone = push();
  if (!phone) return;
  console.log("configuring push notification");
  pushNotification = phone.init(OPTIONS);
  console.log("creating push notification registration");
  pushNotification.onRegistration(async (token) => {
    console.log("received a push notification registration");
    // Loaded here because the user's actions set the badge below.
    const { UserActions } = await import("./actions/UserActions");
    dispatch(UserActions.Actions.PushRegistered(token));
  });
  pushNotification.onNotification((notification) => receive(dispatch, notification));
  pushNotification.onError((error) => console.error(`push notification registration failed: ${JSON.stringify(error)}`));
}

/** The number on the application's icon. */
export function setBadgeCount(count: number): void {
  // A phone may refuse to show badges; without the catch that would be an unhandled rejection.
  pushNotification?.setBadgeCount(count).catch(() => undefined);
}

/**
 * The details lie in `additionalData` or, if there is none, in the notification itself. For title
 * and message the notification's own come first, and an empty one gives way to the payload's.
 */
async function receive(dispatch: Dispatch, notification: PushNotification): Promise<void> {
  const payload: PushNotificationPayload = notification.additionalData ?? notification;
  const message = notification.message || payload.message;
  const question = { title: notification.title || payload.title, message, okLabel: "OK", cancelLabel: "Cancel" };
  // The question is put only if the application was in use and there is a message to show. In all
  // other cases `||` stops before `confirmed` is called, and the event is followed without a wait.
  const isWanted = !payload.foreground || !message || (await confirmed({ dispatch }, question));
  if (isWanted) followEvent(dispatch, payload);
}

function followEvent(dispatch: Dispatch, payload: PushNotificationPayload): void {
  // Outside development only the event's name is logged, not its arguments, which can name a case.
  console.log(`process event: ${import.meta.env.DEV ? JSON.stringify(withoutSecrets(payload)) : payload.event}`);
  // An event that is not listed here is passed over.
  switch (payload.event) {
    case "home":
      followLink("/");
      break;
    case "complete-case":
      openCase(payload["event-args"]);
      break;
    case "review":
      fetchMessages(dispatch, "drafts");
      break;
    case "completed":
      fetchMessages(dispatch, "completed");
      break;
    case "outstanding":
      followLink("/consultations/outstanding");
      break;
    case "new-version":
      openStore();
      break;
  }
}

function openCase(args: string | undefined): void {
  try {
    // Missing arguments become an empty text, which is not JSON, so they end in the catch like
    // malformed ones. `{}` does parse, has no id and leads nowhere, without an error in the log.
    const { id } = JSON.parse(args ?? "");
    if (id) followLink(path`/cases/${id}`);
  } catch {
    console.error("the push notification names no case");
  }
}

async function fetchMessages(dispatch: Dispatch, period: string): Promise<void> {
  const { MessageListActions } = await import("../doctor/actions/MessageListActions");
  await dispatch(MessageListActions.Actions.FetchMessages({ period, offset: 0 }));
}

function openStore(): void {
  // Put in lower case because the shell can say `iOS`; any other platform, or no shell, opens
  // nothing.
  const platform = phoneShell()?.platform.toLowerCase();
  if (platform === "android") openBrowser(ANDROID_STORE_ADDRESS, "_system");
  if (platform === "ios") openBrowser(IOS_STORE_ADDRESS, "_system");
}
