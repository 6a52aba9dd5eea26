/** Leaves this page for another one. */
export function openPage(address: string): void {
  window.location.assign(address);
}

export function reloadPage(): void {
  window.location.reload();
}
