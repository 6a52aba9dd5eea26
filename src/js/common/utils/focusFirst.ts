import { topmostDialog } from "./topmostDialog";

/** Marks the control, or what holds it, that has the focus when its dialog opens: `<Button {...FOCUS_FIRST}>`. */
export const FOCUS_FIRST = { "data-focus-first": "" };

/** In the dialog that opened last; the mark of one that lies under it is not meant. */
export function focusFirst(): void {
  const marked = [...(topmostDialog()?.querySelectorAll<HTMLElement>("[data-focus-first]") ?? [])].at(-1);
  // A long dialog is read from its beginning.
  (marked?.querySelector<HTMLElement>("input, button") ?? marked)?.focus({ preventScroll: true });
}

/** A slow machine is late with this: whoever types in a field by then stays there, or the rest lands in another one. */
export function focusOnOpening(): void {
  const [dialog, focus] = [topmostDialog(), document.activeElement];
  if (dialog === focus || !dialog?.contains(focus)) focusFirst();
}
