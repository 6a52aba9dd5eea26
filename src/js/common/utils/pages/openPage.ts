/**
 * Leaves this page for another one. The server names addresses, too: in place of one that could run as a script, the
 * user's own page opens.
 */
export function openPage(address: string): void {
  const { protocol } = new URL(address, "http://here");
  window.location.assign(/^https?:$/.test(protocol) ? address : "/");
}

export function reloadPage(): void {
  window.location.reload();
}
