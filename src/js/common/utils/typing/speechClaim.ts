/**
 * What a person says becomes text on all their open pages. A page that records for a field of its own tells the other
 * pages of the browser, with each piece of sound, that the text is not for them.
 */
const CLAIM = "vornalix_last_dictation";
/** In milliseconds. The text comes after the sound, on a slow line long after it. */
const VALIDITY = 15_000;

let ownClaim: string | null = null;

export function claimSpeech(): void {
  ownClaim = String(Date.now());
  localStorage.setItem(CLAIM, ownClaim);
}

/** When another page has last recorded, in milliseconds of `performance.now()`. */
export function speechElsewhereAt(): number {
  const claim = localStorage.getItem(CLAIM);
  return claim === ownClaim ? Number.NEGATIVE_INFINITY : performance.now() - Date.now() + Number(claim);
}

export const isSpeechClaimedElsewhere = (): boolean => performance.now() - speechElsewhereAt() < VALIDITY;
