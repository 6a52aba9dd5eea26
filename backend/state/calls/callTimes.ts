import type { Case } from "../cases/Case";

const SECOND = 1000;

/** How many seconds the referrer waited until somebody answered, or called back, and how many they talked then. */
export function callTimes({ calls }: Case): { waited?: number; talked?: number } {
  const { ring, calledBack, talks } = calls;
  const answered = calledBack ?? (ring?.ended?.event === "specialist_claim_case" ? ring.ended : undefined);
  const [ended] = talks;
  if (!answered || !ring) return {};
  return {
    waited: Math.round((answered.at - ring.begun.at) / SECOND),
    talked: ended && Math.round((ended.at - answered.at) / SECOND),
  };
}
