import { topmostDialog } from "../screen/topmostDialog";

let pressedAt = 0;
let wasTyped = false;

for (const press of ["keydown", "pointerdown"]) {
  globalThis.addEventListener?.(
    press,
    (event) => {
      pressedAt = event.timeStamp;
      // Where a field has just been taken away, the rest of what is typed goes to the page.
      const isText = isTextField(event.target) || event.target === document.body;
      wasTyped = event instanceof KeyboardEvent && event.key.length === 1 && isText;
    },
    true,
  );
}

const TEXT_FIELDS =
  "textarea, [contenteditable=true], input:not([type=checkbox], [type=radio], [type=button], [type=submit])";

export const isTextField = (target: EventTarget | null): boolean =>
  target instanceof Element && target.matches(TEXT_FIELDS);

/** When somebody last typed or clicked in this page, in milliseconds of `performance.now()`. */
export function lastPressAt(): number {
  return pressedAt;
}

/** Whoever did that was writing, and has asked the page for nothing. */
export function isWriting(): boolean {
  return wasTyped;
}

/** Whoever reads a number from a letter looks up between its digits. */
const PAUSE = 3000;

/**
 * For what opens by itself and can wait: it would take the rest of what is being typed, and the click that answers the
 * question to which that leads. Tells whether it had to wait. `owner` is found in the dialog that it belongs to, if any.
 */
export async function pauseInWriting(owner?: string): Promise<boolean> {
  const isCovered = (): boolean => {
    const dialog = topmostDialog();
    return dialog !== undefined && !(owner && dialog.querySelector(owner));
  };
  // They may just have come to the field, or taken a letter back.
  const isInField = pressedAt > 0 && isTextField(document.activeElement);
  if (!isWriting() && !isInField && !isCovered()) return false;
  let hasWaited = false;
  while (isCovered() || performance.now() - pressedAt < PAUSE) {
    hasWaited = true;
    await new Promise((resolve) => setTimeout(resolve, PAUSE / 10));
  }
  return hasWaited;
}
