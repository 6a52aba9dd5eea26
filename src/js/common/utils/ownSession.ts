import { coverOfPage, isSomebodyElses, watchCover } from "./sharedSession";

let timesTaken = 0;

watchCover(() => {
  if (coverOfPage() === "taken") timesTaken += 1;
});

/**
 * Before anything is sent: what one person has written waits until the session is theirs again. Another number comes back
 * once somebody else has had it meanwhile.
 */
export async function inOwnSession(): Promise<number> {
  while (isSomebodyElses()) await coverChange();
  return timesTaken;
}

function coverChange(): Promise<void> {
  return new Promise((resolve) => {
    const stop = watchCover(() => {
      stop();
      resolve();
    });
  });
}
