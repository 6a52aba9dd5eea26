import type { Case } from "../cases/Case";
import { sum } from "../figures/counting";
import type { Entry } from "../journal";

const SECOND = 1000;

export const secondsBetween = (from: number, to: number) => Math.round((to - from) / SECOND);

/** How many seconds the referrer waited until somebody answered, or called back, and how many they talked then. */
export function callTimes({ calls: { rings, talks } }: Case): { waited?: number; talked?: number } {
  const [ended] = talks;
  // A referrer who takes the case back after they have talked may call again.
  const ring = rings.findLast(({ begun }) => !ended || begun.id < ended.id);
  const answered = ring?.answered;
  if (!answered) return {};
  // The specialist may have come first to the room of a video call.
  const wasAwaited = answered.person === answered.holder;
  // The line may have broken, and the two have gone on.
  const parts = [answered, ...rings.flatMap((each) => (each.isAgain && each.answered) || [])];
  return {
    waited: wasAwaited ? secondsBetween(ring.begun.at, answered.at) : 0,
    talked: ended && sum(parts.map((begun) => lengthOf(begun, talks))),
  };
}

/** Nothing as long as it goes on. */
function lengthOf(begun: Entry, talks: readonly Entry[]): number {
  const ended = talks.find(({ id }) => id > begun.id);
  return ended ? secondsBetween(begun.at, ended.at) : 0;
}
