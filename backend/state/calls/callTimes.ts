import type { Case } from "../cases/Case";
import { sum } from "../figures/counting";

const SECOND = 1000;

export const secondsBetween = (from: number, to: number) => Math.round((to - from) / SECOND);

/** How many seconds the referrer waited until somebody answered, or called back, and how many they talked then. */
export function callTimes({ calls: { ring: latest, talks } }: Case): { waited?: number; talked?: number } {
  const [first] = talks;
  // A referrer who takes the case back after they have talked may call again.
  const ring = first ? first.ring : latest;
  const answered = ring?.answered;
  if (!answered) return {};
  // The specialist may have come first to the room of a video call.
  const wasAwaited = answered.person === answered.holder;
  // The line may have broken, and the two have gone on.
  const parts = talks.filter((talk) => talk === first || talk.ring?.isAgain);
  return {
    waited: wasAwaited ? secondsBetween(ring.begun.at, answered.at) : 0,
    talked: first && sum(parts.map(({ begun, ended }) => secondsBetween(begun.at, ended.at))),
  };
}
