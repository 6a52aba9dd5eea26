const PROBE = "vornalix_probe";

/** Only a trial tells: `navigator.cookieEnabled` is true also where the browser is set to keep none. */
export function areCookiesBlocked(): boolean {
  // biome-ignore lint/suspicious/noDocumentCookie: the store that would replace it is missing in some browsers
  document.cookie = `${PROBE}=1; SameSite=Lax`;
  const isKept = document.cookie.includes(PROBE);
  // biome-ignore lint/suspicious/noDocumentCookie: as above
  document.cookie = `${PROBE}=; SameSite=Lax; Max-Age=0`;
  return !isKept;
}
