import { facility } from "./facility";

export type PushOptions = {
  /** Without `forceShow` a notification that arrives in the foreground goes to the page, not to the system's tray. */
  android: { forceShow: boolean; clearBadge: boolean };
  ios: { alert: boolean; badge: boolean; sound: boolean; clearBadge: boolean };
};

export type PushNotification = {
  title?: string;
  message?: string;
  additionalData?: Record<string, unknown>;
  [field: string]: unknown;
};

export type PushHandle = {
  onRegistration(listener: (token: string) => void): void;
  onNotification(listener: (notification: PushNotification) => void): void;
  onError(listener: (error: unknown) => void): void;
  /** The number on the application's icon. */
  setBadgeCount(count: number): Promise<void>;
};

export type Push = { init(options: PushOptions): PushHandle };

export const push = facility("push", null);
