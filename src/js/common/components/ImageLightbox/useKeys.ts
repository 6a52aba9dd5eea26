import { type KeyboardEvent, useRef } from "react";
import { KEYS } from "../../utils/imageLightboxUtil";
import type { Step } from "./useSequence";

type KeyOptions = {
  /** The shortest time between two presses that count. */
  repeatLimit: number;
  /** What releasing a key takes off that time. */
  keyupBonus: number;
  isAnimating: boolean;
  onClose: (event: KeyboardEvent) => void;
  onMove: (step: Step, event: KeyboardEvent) => void;
};

/** These take the arrows for themselves. */
const ARROW_USERS = "[role=slider], input, video";

/** The keys of the viewer; what lies under it hears none of them. */
export function useKeys({ repeatLimit, keyupBonus, isAnimating, onClose, onMove }: KeyOptions) {
  const lastKeyDownTime = useRef(Number.NEGATIVE_INFINITY);

  function handleKeyInput(event: KeyboardEvent): void {
    event.stopPropagation();
    if (isAnimating) return;
    if (event.type === "keyup") {
      lastKeyDownTime.current -= keyupBonus;
      return;
    }
    const isTooSoon = event.timeStamp - lastKeyDownTime.current < repeatLimit;
    if (isTooSoon && event.key !== KEYS.ESC) return;
    lastKeyDownTime.current = event.timeStamp;

    if (event.key === KEYS.ESC) {
      event.preventDefault();
      onClose(event);
    } else if ((event.target as Element).closest(ARROW_USERS)) {
      return;
    } else if (event.key === KEYS.LEFT_ARROW || event.key === KEYS.RIGHT_ARROW) {
      event.preventDefault();
      onMove(event.key === KEYS.RIGHT_ARROW ? 1 : -1, event);
    }
  }
  return { onKeyDown: handleKeyInput, onKeyUp: handleKeyInput };
}
