/**
 * What a person says becomes text on all their open pages. A page that records for a field of its own tells the other
 * pages of the browser, with each piece of sound, that the text is not for them.
 */
const CLAIM = "vornalix_last_dictation";
/** In milliseconds. The text comes after the sound. */
const VALIDITY = 5000;

let ownClaim: string | null = null;

export function claimSpeech(): void {
  ownClaim = String(Date.now());
  localStorage.setItem(CLAIM, ownClaim);
}

export function isSpeechClaimedElsewhere(): boolean {
  const claim = localStorage.getItem(CLAIM);
  return claim !== ownClaim && Date.now() - Number(claim) < VALIDITY;
}
