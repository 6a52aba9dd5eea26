/*
 * Shares the wheel between zooming and moving, by the larger of the two deltas. Sideways turns add
 * up in travel until they reach the threshold; then one step is sent and further ones are locked
 * out for a while.
 */
import { WHEEL_MOVE_X_THRESHOLD, WHEEL_MOVE_Y_THRESHOLD } from "../../utils/imageLightboxUtil";

type WheelResponses = {
  isBusy: () => boolean;
  onZoom: (levels: number, event: WheelEvent) => void;
  onMove: (step: 1 | -1, event: WheelEvent) => void;
};

/** Turning goes on after a move; it would skip files. */
const LOCK_TIME = 500;
const RESET_TIME = 300;

/** Up and down enlarges and reduces the picture, sideways brings another file. */
export function listenForWheel(outer: HTMLElement, { isBusy, onZoom, onMove }: WheelResponses): () => void {
  let travel = 0;
  let lastTurned = 0;
  let lockedUntil = 0;

  function turn(event: WheelEvent): void {
    const { deltaX, deltaY, timeStamp } = event;
    const target = event.target as Element;
    if (target.closest(".ril-caption")) return;
    event.preventDefault();
    event.stopPropagation();

    const isSideways = Math.abs(deltaX) > Math.abs(deltaY);
    if (!isSideways) {
      if (target.closest("[data-zoomable]") && Math.abs(deltaY) >= WHEEL_MOVE_Y_THRESHOLD) onZoom(-deltaY, event);
      return;
    }
    // A pause of more than 300 ms begins a new movement. Turns during the lock count as movement
    // too, but add nothing to travel.
    if (timeStamp - lastTurned > RESET_TIME) travel = 0;
    lastTurned = timeStamp;
    if (timeStamp < lockedUntil || isBusy()) return;
    travel += deltaX;
    const isFar = Math.abs(travel) >= WHEEL_MOVE_X_THRESHOLD || Math.abs(deltaX) >= WHEEL_MOVE_X_THRESHOLD / 2;
    if (!isFar) return;
    travel = 0;
    lockedUntil = timeStamp + LOCK_TIME;
    onMove(deltaX > 0 ? 1 : -1, event);
  }

  // A passive listener couldn't prevent the page from scrolling or going back.
  outer.addEventListener("wheel", turn, { passive: false });
  return () => outer.removeEventListener("wheel", turn);
}
