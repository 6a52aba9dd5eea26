import type { Id } from "../../records/people/UserRecord";
import { coverOfPage, isSomebodyElses, tellWhoIsSignedIn, watchCover } from "./sharedSession";

/*
 * Another site can sign somebody else in under an open page, and no tab hears of it. Whoever turns to the page is about
 * to work on: it asks first whose session it is by now, once, and what it has to send waits for the answer.
 */

/** A server that does not answer keeps nobody from working. */
const PATIENCE = 3000;

let question: Promise<unknown> | undefined;
let timesTaken = 0;

watchCover(() => {
  if (coverOfPage() === "taken") timesTaken += 1;
});

export function askWhenTurnedTo(whoIsSignedIn: () => Promise<Id | undefined>): void {
  let isAway = false;
  const ask = async (): Promise<void> => {
    const id = await whoIsSignedIn();
    // By now somebody may have signed in before everybody's eyes.
    if (id && !coverOfPage()) tellWhoIsSignedIn(id);
  };
  const leave = (): void => {
    isAway = true;
  };
  const turnTo = (): void => {
    if (!isAway || coverOfPage()) return;
    isAway = false;
    const patience = new Promise((resolve) => setTimeout(resolve, PATIENCE));
    question = Promise.race([patience, ask().catch(() => {})]);
  };
  window.addEventListener("blur", leave);
  window.addEventListener("focus", turnTo);
  document.addEventListener("visibilitychange", () => (document.hidden ? leave() : turnTo()));
}

/**
 * Before anything is sent: what one person has written waits until the session is theirs again. Another number comes back
 * once somebody else has had it meanwhile.
 */
export async function inOwnSession(): Promise<number> {
  await question;
  while (isSomebodyElses()) await coverChange();
  return timesTaken;
}

export function coverChange(): Promise<void> {
  return new Promise((resolve) => {
    const stop = watchCover(() => {
      stop();
      resolve();
    });
  });
}
