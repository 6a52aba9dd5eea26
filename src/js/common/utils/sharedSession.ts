import type { Id } from "../records/UserRecord";
import { reloadPage } from "./openPage";

/**
 * All tabs of a browser share one session with the server, and so one person. Here they tell each other who that is
 * and when somebody was last at work; what they say stays for the tabs that sleep now or open later.
 */
const PERSON = "vornalix_person";
const LAST_ACTIVITY = "vornalix_last_activity";

let personOfPage = (): Id | null | undefined => null;

/** For whoever hears from the server that somebody signed in, or out: null is nobody. */
export function tellWhoIsSignedIn(id: Id | null | undefined): void {
  globalThis.localStorage?.setItem(PERSON, String(id ?? null));
}

/** The page holds one person's work, and the session has become another's. */
export function isSomebodyElses(): boolean {
  const id = personOfPage();
  const signedIn = id && localStorage.getItem(PERSON);
  return Boolean(signedIn) && signedIn !== String(id);
}

/** Once its person is known, the page loads again as soon as the session is not theirs, also when "Back" restores it. */
export function keepToOnePerson(personOf: typeof personOfPage): void {
  personOfPage = personOf;
  for (const event of ["storage", "pageshow"]) window.addEventListener(event, leaveToOthers);
}

function leaveToOthers(): void {
  const isLeaving = document.body.hidden;
  if (isLeaving || !isSomebodyElses()) return;
  document.body.hidden = true;
  reloadPage();
}

export function noteActivity(): void {
  localStorage.setItem(LAST_ACTIVITY, String(Date.now()));
}

/** In any tab, in milliseconds since the epoch. */
export function lastActivity(): number {
  return Number(localStorage.getItem(LAST_ACTIVITY));
}
