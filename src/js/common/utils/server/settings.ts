import { version } from "../../../../../package.json";

const env: Record<string, string | undefined> = import.meta.env ?? {};

/** Shown on the sign-in screens and sent to the version check, with new cases and with analytics events. */
export const APP_VERSION = version;

/** An origin beginning with "https://". Empty where the pages come from the server itself. */
export const SERVER_ADDRESS = env.VITE_SERVER_ADDRESS ?? "";

/** The hosts, each with a trailing "/", that get the session's cookie from the phone application's web view. */
export const SESSION_COOKIE_HOSTS = listOf(env.VITE_SESSION_COOKIE_HOSTS);

export const SUPPORT_EMAIL = env.VITE_SUPPORT_EMAIL ?? "support@vornalix.test";
export const HELP_ADDRESS = env.VITE_HELP_ADDRESS ?? "https://help.vornalix.test";
export const CARE_IDENTITY_HELP_ADDRESS = env.VITE_CARE_IDENTITY_HELP_ADDRESS ?? `${HELP_ADDRESS}/care-identity`;

export const SECURE_EMAIL_ADDRESS = env.VITE_SECURE_EMAIL_ADDRESS ?? `${HELP_ADDRESS}/secure-email`;
/** What it means that a patient's national record is restricted for safeguarding. */
export const RESTRICTED_RECORD_ADDRESS = env.VITE_RESTRICTED_RECORD_ADDRESS ?? `${HELP_ADDRESS}/restricted-records`;

/** What the address of every help-desk ticket begins with. */
export const TICKET_ADDRESS = env.VITE_TICKET_ADDRESS ?? "https://help.vornalix.test/tickets/";

/** The folder of the user guides and tutorial videos, with a slash at its end. */
export const S3_BASE = env.VITE_S3_BASE ?? `${HELP_ADDRESS}/learning/`;

/** For files that are too large for an e-mail. */
export const LARGE_FILE_TRANSFER_ADDRESS = env.VITE_LARGE_FILE_TRANSFER_ADDRESS ?? `${HELP_ADDRESS}/large-files`;
/** Which files the e-Referral Service takes. */
export const ERS_FILE_TYPES_ADDRESS = env.VITE_ERS_FILE_TYPES_ADDRESS ?? `${HELP_ADDRESS}/referral-file-types`;

/** What a referrer dials for a booked call. Empty, it is not shown. */
export const DIAL_IN_NUMBER = env.VITE_DIAL_IN_NUMBER ?? "";

/** Community services have a line of their own. */
export const COMMUNITY_SERVICES_NUMBER = env.VITE_COMMUNITY_SERVICES_NUMBER ?? "01632 960 600";

/** What a firewall must let through for calls from the browser, as the voice provider publishes it. */
export const VOICE_PROVIDER = {
  globalHost: env.VITE_VOICE_GLOBAL_HOST ?? "global.voice.vornalix.test",
  regionalHost: env.VITE_VOICE_REGIONAL_HOST ?? "regional.voice.vornalix.test",
  insightsHost: env.VITE_VOICE_INSIGHTS_HOST ?? "insights.voice.vornalix.test",
  registrationHost: env.VITE_VOICE_REGISTRATION_HOST ?? "registration.voice.vornalix.test",
  /** From where the voices come: two ranges, and the same as networks. */
  mediaAddresses: env.VITE_VOICE_MEDIA_ADDRESSES ?? "192.0.2.0 - 192.0.2.255, 198.51.100.0 - 198.51.100.255",
  mediaNetworks: env.VITE_VOICE_MEDIA_NETWORKS ?? "192.0.2.0/24, 198.51.100.0/24",
};

/** Where the voice provider keeps the logs of calls; empty, they are the server's own. */
export const VOICE_CONSOLE_ADDRESS = env.VITE_VOICE_CONSOLE_ADDRESS ?? "";
/** The same for text messages, which are kept by account. */
export const VOICE_PROVIDER_ADDRESS = env.VITE_VOICE_PROVIDER_ADDRESS ?? "";
export const VOICE_ACCOUNT = env.VITE_VOICE_ACCOUNT ?? `VX${"0".repeat(32)}`;

/** The application's pages in the two stores. */
export const ANDROID_STORE_ADDRESS = env.VITE_ANDROID_STORE_ADDRESS ?? "https://android.vornalix.test";
export const IOS_STORE_ADDRESS = env.VITE_IOS_STORE_ADDRESS ?? "https://ios.vornalix.test";

/** Each of these outside services stays off while its loader's address is empty. */
export const ANALYTICS = {
  loaderAddress: env.VITE_ANALYTICS_LOADER_ADDRESS ?? "",
  apiAddress: env.VITE_ANALYTICS_API_ADDRESS ?? "",
  token: env.VITE_ANALYTICS_TOKEN ?? "",
};
/** With the widget's key in it. */
export const FEEDBACK_LOADER_ADDRESS = env.VITE_FEEDBACK_LOADER_ADDRESS ?? "";
export const LIVE_CHAT = {
  loaderAddress: env.VITE_LIVE_CHAT_LOADER_ADDRESS ?? "",
  licence: env.VITE_LIVE_CHAT_LICENCE ?? "",
};
/** The speech service's recognize method. The key is a setting of its own, and goes along in the address. */
export const GOOGLE_SPEECH_API_V1_RECOGNIZE_URL = `${env.VITE_SPEECH_ADDRESS ?? "https://speech.vornalix.test"}/v1/speech:recognize?${new URLSearchParams({ alt: "json", key: env.VITE_SPEECH_KEY ?? "" })}`;

/** For the maps service; without it maps have no pictures. */
export const MAPS_KEY = env.VITE_MAPS_KEY ?? "";
/** Where the maps service finds the place of an address: ".../maps/api/geocode/json". Empty, nothing is looked up. */
export const GEOCODING_ADDRESS = env.VITE_GEOCODING_ADDRESS ?? "";

/** Where accounts, invitations and case documents may be sent until the server names its own list. */
export const defaultValidDomains = listOf(
  env.VITE_MAIL_DOMAINS ??
    `nhs.net vornalix.test
    example-trust.nhs.uk example-foundation-trust.nhs.uk example-hospital.nhs.uk example-childrens-hospital.nhs.uk
    example-community-trust.nhs.uk example-mental-health-trust.nhs.uk example-ambulance.nhs.uk example-hospice.nhs.uk
    example-surgery.nhs.uk example-health-centre.nhs.uk example-care-board.nhs.uk example-commissioning.nhs.uk`,
);

/** The organisations whose staff may register. */
export const RegistrationDomains = listOf(
  env.VITE_REGISTRATION_DOMAINS ??
    "vornalix.test example-trust.nhs.uk example-care-board.nhs.uk example-independent-provider.nhs.uk",
);

/** Those of the operator's own support staff, who may not know whose the cases are. */
export const staffEmailDomains = listOf(env.VITE_STAFF_EMAIL_DOMAINS);

/** Whom the hospitals' integration engines know as test patients: names, each with its NHS number. */
export const TEST_PATIENTS = [
  ...(
    env.VITE_TEST_PATIENTS ??
    "Alice Marlow 9990007004, Brian Tansley 9990007373, Chandra Velayudhan 9990007748, Dominic Farrow 9990008116"
  ).matchAll(/([^,]*\S)\s+(\d{10})/g),
].map(([, name = "", nhsNumber = ""]) => ({ name: name.trim(), nhsNumber }));

/** Names divided by blanks or commas. */
function listOf(names = ""): readonly string[] {
  return names.split(/[\s,]+/).filter(Boolean);
}
