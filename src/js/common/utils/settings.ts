const env: Record<string, string | undefined> = import.meta.env;

/** Shown on the sign-in screens and sent to the version check, with new cases and with analytics events. */
export const APP_VERSION = "2.3.270";

/** An origin beginning with "https://". Empty where the pages come from the server itself. */
export const SERVER_ADDRESS = env.VITE_SERVER_ADDRESS ?? "";

export const SUPPORT_EMAIL = env.VITE_SUPPORT_EMAIL ?? "support@vornalix.test";
