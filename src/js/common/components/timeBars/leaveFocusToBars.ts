/** The `ref` of a control on a bar: when the bar is removed, the focus goes on to what carries `data-bars` around it. */
export function leaveFocusToBars(control: HTMLElement | null): () => void {
  return () => {
    if (document.activeElement !== control) return;
    const bars = control?.closest<HTMLElement>("[data-bars]");
    // A row that changes its place at the same time would lose it again.
    queueMicrotask(() => bars?.focus({ preventScroll: true }));
  };
}
