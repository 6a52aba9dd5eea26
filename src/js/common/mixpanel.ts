/*
 * Passes events, the user's identity and the place of work to the analytics platform. Registered
 * properties are kept there, not here, and go with later events, so setup, identification and the
 * organisation updates should come before the events that they are to describe.
 */
import { type AnalyticsProperties, analytics } from "../platform/analytics";
import { phoneShell } from "../platform/phoneShell";
import type { OrganisationEntry, User } from "./records/people/UserRecord";
import { ANALYTICS, APP_VERSION } from "./utils/server/settings";
import type { Persistent } from "./utils/store/persistent";

export function setupMixpanel(): void {
  // Without a loader address nothing is initialised, yet the calls below and elsewhere are still
  // made.
  if (ANALYTICS.loaderAddress) analytics().init(ANALYTICS);
  analytics().register({ env: "production", appVersion: APP_VERSION });
}

export function trackEvent(event: string, properties?: AnalyticsProperties): void {
  // The name alone: the properties say who did what with which case.
  if (import.meta.env.DEV) console.log("analytics event", event);
  analytics().track(event, properties);
}

type KnownUser = Pick<User, "id" | "isDoctor" | "isSpecialist" | "isAdmin">;

/**
 * Takes just the id and roles, so that names and e-mail addresses can't slip into the profile.
 */
export function identifyUser({ id, isDoctor, isSpecialist, isAdmin }: KnownUser): void {
  const phone = phoneShell();
  analytics().identify(String(id));
  analytics().setProfile({
    "Is Doctor": isDoctor,
    "Is Specialist": isSpecialist,
    "Is Admin": isAdmin,
    $user_id: id,
    // The service expects one; the person's own stays here.
    $phone: "0000",
    "User Device": phone ? `${phone.platform} ${phone.version}` : "",
    "navigator.platform": phone ? navigator.platform : "",
  });
}

type Organisation = Persistent<OrganisationEntry> | undefined;

/** Every later event tells where the user works: in a practice or in a service, never both. */
export function updateRegisterPractice(practice: Organisation): void {
  registerOrganisation("practice", practice, "service");
}

export function updateRegisterService(service: Organisation): void {
  registerOrganisation("service", service, "practice");
}

/**
 * Swaps one kind for the other: with practice "Hill Surgery" registered, service "Cardiology" is
 * added and "practice" removed.
 */
function registerOrganisation(kind: string, organisation: Organisation, otherKind: string): void {
  const name = organisation?.get("name");
  // Leaves before both calls, so a missing or unnamed organisation keeps the last named one.
  if (!name) return;
  analytics().register({ [kind]: name });
  analytics().unregister(otherKind);
}

/**
 * Removes both kinds, as either may be registered; env and appVersion stay.
 */
export function resetRegisterInfo(): void {
  analytics().unregister("practice");
  analytics().unregister("service");
}
