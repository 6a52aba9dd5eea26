/** Between the two halves of a double click. */
const INTERVAL = 500;

/** A finger hits no spot twice, but the smallest button beside it is further away. */
const DISTANCE = 20;

/**
 * iPhones and iPads report every tap as a first one, so that nobody could tell the second half of a double tap. Taps are
 * counted here as a mouse's clicks are, before anybody else hears of them.
 */
export function countTaps(): void {
  let isTouch = false;
  let last = { timeStamp: Number.NEGATIVE_INFINITY, x: 0, y: 0, count: 0 };

  function noteMeans({ pointerType }: PointerEvent): void {
    isTouch = pointerType !== "mouse";
  }
  function count(event: MouseEvent): void {
    const { detail, timeStamp, clientX: x, clientY: y } = event;
    const isByKey = detail === 0;
    if (isByKey || !isTouch) return;
    // A tap on a label clicks its field in the same moment.
    if (timeStamp !== last.timeStamp) {
      const isNext = timeStamp - last.timeStamp < INTERVAL && Math.hypot(x - last.x, y - last.y) <= DISTANCE;
      last = { timeStamp, x, y, count: isNext ? last.count + 1 : 1 };
    }
    if (last.count > detail) Object.defineProperty(event, "detail", { value: last.count });
  }
  window.addEventListener("pointerdown", noteMeans, true);
  window.addEventListener("click", count, true);
}
