import type { Case } from "../cases/Case";

const SECOND = 1000;

/** How many seconds the referrer waited until somebody answered, or called back, and how many they talked then. */
export function callTimes({ calls }: Case): { waited?: number; talked?: number } {
  const { rings, ring, calledBack, talks } = calls;
  const answered = calledBack ?? (ring?.ended?.event === "specialist_claim_case" ? ring.ended : undefined);
  const [begun, ended] = [rings[0]?.begun, talks[0]];
  if (!answered || !begun) return {};
  return {
    waited: Math.round((answered.at - begun.at) / SECOND),
    talked: ended && Math.round((ended.at - answered.at) / SECOND),
  };
}
