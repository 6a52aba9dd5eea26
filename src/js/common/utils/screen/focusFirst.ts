import { type RefObject, useLayoutEffect, useRef } from "react";
import { isTextField } from "../session/lastPress";
import { canTakeFocus } from "./device";
import { topmostDialog } from "./topmostDialog";

/** Marks the control, or what holds it, that has the focus when its dialog opens: `<Button {...FOCUS_FIRST}>`. */
export const FOCUS_FIRST = { "data-focus-first": "" };

/** For the field that a screen begins with. It may appear under a dialog: whoever writes there goes on there. */
export function useFirstFocus<Field extends { focus: () => void }>(): RefObject<Field | null> {
  const field = useRef<Field>(null);
  // Only now have the dialogs of the former screen gone.
  useLayoutEffect(() => {
    const focus = document.activeElement;
    const isWritingAbove = isTextField(focus) && topmostDialog()?.contains(focus);
    if (canTakeFocus() && !isWritingAbove) field.current?.focus();
  }, []);
  return field;
}

function markedControl(dialog: Element | undefined): HTMLElement | undefined {
  const marked = [...(dialog?.querySelectorAll<HTMLElement>("[data-focus-first]") ?? [])].at(-1);
  return marked?.querySelector<HTMLElement>("input, button") ?? marked;
}

/** In the dialog that opened last; the mark of one that lies under it is not meant. */
export function focusFirst(): void {
  // A long dialog is read from its beginning.
  markedControl(topmostDialog())?.focus({ preventScroll: true });
}

/** It asks or tells something: neither a form nor a list begins with a button, or with a row of them. */
export const beginsWithButton = (dialog: Element): boolean =>
  markedControl(dialog)?.matches("button[data-focus-first], div[data-focus-first] > button") ?? false;

/** Where the toolkit puts the focus by itself, on most pages before the dialog is ready. */
function firstControl(dialog: Element): Element | undefined {
  const controls = [...dialog.querySelectorAll<HTMLElement>("*")].filter(({ tabIndex }) => tabIndex >= 0);
  // What is not displayed has no boxes; `checkVisibility()` is missing on phones before iOS 17.4.
  return controls.find((control) => !control.matches(":disabled") && control.getClientRects().length > 0);
}

/** A slow machine is late with this: whoever types in a field by then stays there, or the rest lands in another one. */
export function focusOnOpening(): void {
  const [dialog, focus] = [topmostDialog(), document.activeElement];
  const isInField = dialog && dialog !== focus && dialog.contains(focus) && focus !== firstControl(dialog);
  if (!isInField) focusFirst();
}
