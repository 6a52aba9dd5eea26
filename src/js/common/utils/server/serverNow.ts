/** What an answer tells is whole seconds, and has travelled. */
const TOLERANCE = 5000;

/** By how much the server's clock is ahead of this computer's. */
let lead = 0;

/** Changes when this computer's clock is set, and when the computer has slept. */
const clockSetting = (): number => Date.now() - performance.now();

let settingThen = clockSetting();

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
  settingThen = clockSetting();
}

/**
 * To compare with moments that the server has noted: many computers' clocks are wrong. One that has moved by just as much
 * as it was wrong has been put right: a page that waits for a call may get no answer for minutes that would tell.
 */
export function serverNow(): number {
  const isPutRight = Math.abs(lead - (clockSetting() - settingThen)) < TOLERANCE;
  return Date.now() + (isPutRight || Math.abs(lead) < TOLERANCE ? 0 : lead);
}
