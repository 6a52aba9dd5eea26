import type { Case } from "../cases/Case";

const SECOND = 1000;

export const secondsBetween = (from: number, to: number) => Math.round((to - from) / SECOND);

/** How many seconds the referrer waited until somebody answered, or called back, and how many they talked then. */
export function callTimes({ calls }: Case): { waited?: number; talked?: number } {
  const { ring, calledBack, talks } = calls;
  const answered = calledBack ?? (ring?.ended?.event === "specialist_claim_case" ? ring.ended : undefined);
  const [ended] = talks;
  if (!answered || !ring) return {};
  return {
    waited: secondsBetween(ring.begun.at, answered.at),
    talked: ended && secondsBetween(answered.at, ended.at),
  };
}
