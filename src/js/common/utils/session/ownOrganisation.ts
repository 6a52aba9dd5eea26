import type { Id, UserRecord } from "../../records/people/UserRecord";
import { isApp } from "../screen/device";
import { saveWork } from "../typing/unsavedWork";
import { coverChange, inOwnSession } from "./ownSession";

/*
 * All tabs of a browser share one session with the server, and a request that names no organisation is answered for
 * the session's. The address says which one a page works for: it makes that one the session's before it asks for
 * anything. Here the tabs tell each other which it is by now.
 */

/** Under these names the session knows the organisations that its pages work for. */
export type Workplace = keyof Pick<
  UserRecord,
  "currentPracticeId" | "currentManagingPracticeId" | "currentManagingServiceId" | "currentManagingCcgId"
>;

const WORKPLACES: Record<string, Workplace> = {
  "/doctor": "currentPracticeId",
  "/practices": "currentManagingPracticeId",
  "/specialist": "currentManagingServiceId",
  "/services": "currentManagingServiceId",
  "/ccgs": "currentManagingCcgId",
};

type Page = {
  workplace: Workplace;
  /** Null while the address names none. */
  id: string | null;
  select(workplace: Workplace, id: Id): Promise<unknown>;
  /** Another page had the session meanwhile. */
  onReturn(): void;
  /** Since it was last hidden: whatever happens in sight is told by the live channel. */
  hasCaughtUp?: boolean;
};

let page: Page | null = null;
let returning: Promise<void> | null = null;

/** For the page's start: as far as is known, the server has made the address's organisation the session's. */
export function keepToOrganisation(own: Pick<Page, "select" | "onReturn">): void {
  document.addEventListener("visibilitychange", () => {
    if (page) page.hasCaughtUp = false;
    // What was typed must not wait here while another page has the session, or until the phone ends the application.
    if (document.hidden) void saveWork();
    else inOwnOrganisation().catch(() => {});
  });
  // The phone application has no other tabs, and no organisation in its addresses.
  const workplace = isApp() ? undefined : WORKPLACES[window.location.pathname];
  if (!workplace) return;
  page = { ...own, workplace, id: new URLSearchParams(window.location.search).get("id") };
  if (page.id) tellTabs(workplace, page.id);
}

/** Told before the server is, so that no other page asks for anything meanwhile. */
export async function whileSelecting(workplace: Workplace, id: Id, request: () => Promise<unknown>): Promise<void> {
  tellTabs(workplace, String(id));
  try {
    await request();
  } catch (error) {
    tellTabs(workplace, "");
    throw error;
  }
}

function tellTabs(workplace: Workplace, id: string): void {
  globalThis.localStorage?.setItem(`vornalix_${workplace}`, id);
}

/** Before a request. A page in the background waits until somebody turns to it: two would take turns for ever. */
export async function inOwnOrganisation(): Promise<void> {
  if (!page?.id) return;
  if (!returning && localStorage.getItem(`vornalix_${page.workplace}`) === page.id) return;
  returning ??= takeSession(page, page.id).finally(() => {
    returning = null;
  });
  await returning;
}

async function takeSession(taker: Page, id: string): Promise<void> {
  const { workplace, select, onReturn } = taker;
  await inOwnSession();
  while (document.hidden) {
    await new Promise((resolve) => document.addEventListener("visibilitychange", resolve, { once: true }));
    await inOwnSession();
  }
  await new Promise<void>((resolve, reject) => {
    navigator.locks.request("vornalix_organisation", async () => {
      const selection = whileSelecting(workplace, id, () => select(workplace, id)).then(resolve, reject);
      // Whoever signs in meanwhile has pages that need their turn, and this one waits for its own person.
      await Promise.race([selection, coverChange()]);
      // What has waited is on its way before another window has its turn.
      await new Promise((isSent) => setTimeout(isSent));
    });
  });
  // Each time, two windows in sight would take the session from each other for ever.
  if (!taker.hasCaughtUp) onReturn();
  taker.hasCaughtUp = true;
}

/** The server's record of the user is for the organisation that the address names, if it names one. */
export function isForAddress(record: UserRecord): boolean {
  return !page?.id || page.id === String(record[page.workplace]);
}

/** The session has turned out to be at work for another organisation. */
export async function returnToOwnOrganisation(): Promise<void> {
  forgetOrganisation();
  await inOwnOrganisation();
}

/** A new session knows none: whatever is sent next selects the page's own first. */
export function forgetOrganisation(): void {
  if (page) tellTabs(page.workplace, "");
}

/** From now on the page works for the session's organisation, and its address says so. */
export function stayWithOrganisationOf(record: UserRecord): void {
  if (!page || (page.id && isForAddress(record))) return;
  const id = record[page.workplace];
  const address = new URL(window.location.href);
  if (id) address.searchParams.set("id", String(id));
  else address.searchParams.delete("id");
  page.id = address.searchParams.get("id");
  if (page.id) tellTabs(page.workplace, page.id);
  window.history.replaceState(window.history.state, "", address);
}
