/** For a control, or what holds some, that may be removed while it has the focus, which then goes on to this place around it. */
export const leaveFocusTo = (place: string) => (control: HTMLElement | null) => (): void => {
  if (!control?.contains(document.activeElement)) return;
  const around = control.closest<HTMLElement>(place);
  // What changes its own place at the same time would lose it again.
  queueMicrotask(() => around?.focus({ preventScroll: true }));
};
