import { isCancelled } from "../utils/server/http";
import { isToldByThePage, reportFailure } from "./attempt";

const FIRST_PAUSE = 2000;
const LONGEST_PAUSE = 60_000;

/**
 * For what nobody else would ask for again: `const untilAnswered = persistence()` once, then
 * `await untilAnswered(() => ...)`. Whoever waits hears of a failure at once. Behind them the same is done again, by one
 * for all and with growing pauses, until it succeeds; what comes of a later request ends that, too.
 */
export function persistence() {
  let failures = 0;
  let next: ReturnType<typeof setTimeout> | undefined;

  return async function untilAnswered(work: () => Promise<void>): Promise<void> {
    try {
      await work();
      clearTimeout(next);
      next = undefined;
      failures = 0;
    } catch (error) {
      if (!next && !isCancelled(error) && !isToldByThePage(error)) {
        const again = (): void => {
          next = undefined;
          untilAnswered(work).catch(reportFailure);
        };
        next = setTimeout(again, Math.min(FIRST_PAUSE * 2 ** failures, LONGEST_PAUSE));
        failures += 1;
      }
      throw error;
    }
  };
}
