import { durationOf, failureOf, isAway } from "../utils/server/http";

const SHORTEST_WAIT = 5000;
const LONGEST_WAIT = 60_000;

/** Until the next look for a server that is away. One that can't keep up would never recover if all pages went on asking. */
export const untilBack = (error: unknown): number =>
  Math.min(Math.max(3 * durationOf(error), SHORTEST_WAIT), LONGEST_WAIT);

let nextLook: ReturnType<typeof setTimeout> | undefined;

/**
 * HTTP 409: the server is still at work on something that stands in the way. What failed is tried again later, and so it
 * is when the server is away or has failed: however much has failed by then, only the latest.
 */
export function repeatLater(error: unknown, delay: number, repeat: () => void): void {
  const { status } = failureOf(error);
  if (status === 409) setTimeout(repeat, delay);
  if (!isAway(error) && status < 500) return;
  clearTimeout(nextLook);
  nextLook = setTimeout(repeat, untilBack(error));
}

/**
 * The same for a request that somebody waits for: its answer, however often it takes. Nothing, once it is wanted no
 * more.
 */
export async function pastConflicts<Answer>(
  request: () => Promise<Answer>,
  delay: number,
  isWanted: () => boolean,
): Promise<Answer | undefined> {
  while (isWanted()) {
    try {
      return await request();
    } catch (error) {
      if (failureOf(error).status !== 409) throw error;
      await new Promise((resolve) => setTimeout(resolve, delay));
    }
  }
  return undefined;
}
