import { failureOf, isAway } from "../utils/server/http";

/** Between two looks for a server that is away. */
export const UNTIL_BACK = 5000;

let nextLook: ReturnType<typeof setTimeout> | undefined;

/**
 * HTTP 409: the server is still at work on something that stands in the way. What failed is tried again later, and so it
 * is when the server is away: however much has failed by then, only the latest.
 */
export function repeatLater(error: unknown, delay: number, repeat: () => void): void {
  if (failureOf(error).status === 409) setTimeout(repeat, delay);
  if (!isAway(error)) return;
  clearTimeout(nextLook);
  nextLook = setTimeout(repeat, UNTIL_BACK);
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
