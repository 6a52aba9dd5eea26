/** Leaves this page for another one. */
export function openPage(address: string): void {
  window.location.assign(safe(address));
}

/** The other page takes this one's place: "Back" leads past it. */
export function replacePage(address: string): void {
  window.location.replace(safe(address));
}

/** The server names addresses, too: in place of one that could run as a script, the user's own page opens. */
function safe(address: string): string {
  const { protocol } = new URL(address, "http://here");
  return /^https?:$/.test(protocol) ? address : "/";
}

export function reloadPage(): void {
  window.location.reload();
}
