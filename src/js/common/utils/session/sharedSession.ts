import type { Id } from "../../records/people/UserRecord";
import { reloadPage } from "../pages/openPage";
import { isApp, isEmbedded } from "../screen/device";

/**
 * All tabs of a browser share one session with the server, and so one person. Here they tell each other who that is
 * and when somebody was last at work; what they say stays for the tabs that sleep now or open later.
 */
const PERSON = "vornalix_person";
const LAST_ACTIVITY = "vornalix_last_activity";
const NOBODY = "null";
/** In place of the last activity: only a sign-in ends it, however the clock is set. */
const CLOSED = "0";
const IDLE_INTERVAL = 15 * 60_000;
const RELOAD_PATIENCE = 3000;

/** Why a page shows nothing until its person signs in: nobody was at work for a while, or the session is another's. */
export type Cover = "idle" | "taken";

type PersonOfPage = () => Id | null | undefined;

let personOfPage: PersonOfPage | undefined;
let hasUnsavedWork = (): boolean => false;
let cover: Cover | null = null;
let isLeaving = false;
let leftOver = false;

const watchers = new Set<() => void>();

/**
 * For the page's start. From then on it shows nothing while the session is not its person's. A lock outlives the page
 * that it has closed; only the phone application starts open.
 */
export function keepToOnePerson(personOf: PersonOfPage, isUnsaved = hasUnsavedWork): void {
  personOfPage = personOf;
  hasUnsavedWork = isUnsaved;
  if (isApp() || localStorage.getItem(LAST_ACTIVITY) === null) noteActivity();
  window.addEventListener("storage", lookAround);
  // Also when "Back" restores it.
  window.addEventListener("pageshow", () => {
    isLeaving = false;
    lookAround();
  });
  lookAround();
  leftOver = cover !== null && isSignedOut();
}

export function coverOfPage(): Cover | null {
  return cover;
}

export function isPersonKnown(): boolean {
  return Boolean(personOfPage?.());
}

/** Hears when the page is covered, and when it is open again. What comes back ends it. */
export function watchCover(watcher: () => void): () => void {
  watchers.add(watcher);
  return () => void watchers.delete(watcher);
}

/** What other tabs have told, and what time has brought. */
export function lookAround(): void {
  if (isLeaving || !personOfPage) return;
  const next = nextCover();
  if (next === cover) return;
  // What is written here waits behind the lock for its person.
  const isOver = !cover && isSignedOut() && isSomebodyElses() && !hasUnsavedWork();
  cover = next;
  leftOver &&= cover !== null;
  // A sign-out has told it already, and this page may hear of that after the next sign-in.
  if (cover === "idle" && !isSignedOut()) tell(LAST_ACTIVITY, CLOSED);
  for (const watcher of watchers) watcher();
  if (isOver) leaveForSignIn();
}

/** Whoever is asked whether to end a call with the page, and stays, finds the lock. */
function leaveForSignIn(): void {
  document.body.hidden = true;
  setTimeout(() => {
    document.body.hidden = false;
  }, RELOAD_PATIENCE);
  reloadPage();
}

function nextCover(): Cover | null {
  if (isSomebodyElses()) return isSignedOut() ? "idle" : "taken";
  return isOverdue() ? "idle" : null;
}

/** The page holds one person's work, and the session has become another's. */
export function isSomebodyElses(): boolean {
  const id = personOfPage?.();
  const signedIn = id && personTold();
  return Boolean(signedIn) && signedIn !== String(id);
}

/** For whoever hears it from the server. */
export function tellWhoIsSignedIn(id: Id | null | undefined): void {
  tell(PERSON, id);
  lookAround();
}

/** Opens what was locked, in every tab. An access code that is still to come keeps the session closed. */
export function noteSignIn({ id, challenge }: { id?: Id | null; challenge?: string }): void {
  tell(PERSON, id);
  if (!challenge) noteActivity();
  lookAround();
}

/** The page itself is on its way to the sign-in page. */
export function noteSignOut(): void {
  isLeaving = true;
  tell(PERSON, null);
  // Should the server not have heard of it, the next page asks for the password.
  tell(LAST_ACTIVITY, CLOSED);
}

/** Its person had signed out before it began, which the server has not heard: nobody wants to go on here. */
export const isLeftOver = (): boolean => leftOver;

function isSignedOut(): boolean {
  return personTold() === NOBODY;
}

/** Since somebody signed out, or the lock closed. Where the browser has stored neither, nobody is known to have. */
export function hasAnybodySignedIn(): boolean {
  return ![CLOSED, null].includes(localStorage.getItem(LAST_ACTIVITY));
}

export function noteActivity(): void {
  tell(LAST_ACTIVITY, Date.now());
}

/** In any tab. The desktop host has a lock of its own: inside it the page stays open. */
export function isOverdue(): boolean {
  const lastActivity = globalThis.localStorage?.getItem(LAST_ACTIVITY) ?? null;
  return lastActivity !== null && !isEmbedded() && Date.now() - Number(lastActivity) > IDLE_INTERVAL;
}

function personTold(): string | null {
  return globalThis.localStorage?.getItem(PERSON) ?? null;
}

function tell(name: string, value: unknown): void {
  globalThis.localStorage?.setItem(name, String(value ?? null));
}
