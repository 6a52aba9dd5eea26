/** What an answer tells is whole seconds, and has travelled. */
const TOLERANCE = 5000;

/** By how much the server's clock is ahead of this computer's. */
let lead = 0;

/**
 * An answer was dated at some moment since it was asked for. What is known already holds as long as it agrees with that:
 * a slow answer moves nothing, and a clock that has been put right is noticed with the next one.
 */
export function noteServerTime(date: unknown, askedAt: number): void {
  const answeredAt = Date.parse(String(date));
  if (Number.isNaN(answeredAt)) return;
  const least = answeredAt - Date.now();
  const most = answeredAt + 1000 - askedAt;
  lead = Math.min(Math.max(lead, least), most);
}

/** To compare with moments that the server has noted: many computers' clocks are wrong. */
export const serverNow = (): number => Date.now() + (Math.abs(lead) < TOLERANCE ? 0 : lead);
