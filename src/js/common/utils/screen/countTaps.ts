/** Between the two halves of a double click. */
const INTERVAL = 500;

/** A finger hits no spot twice, but the smallest button beside it is further away. */
const DISTANCE = 20;

/**
 * iPhones and iPads report every tap as a first one, so that nobody could tell the second half of a double tap. Taps are
 * counted here as a mouse's clicks are, before anybody else hears of them.
 */
export function countTaps(): void {
  let press: PointerEvent | undefined;
  let last = { press, timeStamp: Number.NEGATIVE_INFINITY, x: 0, y: 0, count: 0 };

  function notePress(event: PointerEvent): void {
    press = event;
  }
  function count(event: MouseEvent): void {
    const { detail, timeStamp, clientX: x, clientY: y } = event;
    const isByKey = detail === 0;
    if (isByKey || !press || press.pointerType === "mouse") return;
    // A tap on a label clicks its field in the same moment.
    if (timeStamp !== last.timeStamp) {
      // The click itself comes late while the page is still busy with the first one.
      const isSoon = press !== last.press && press.timeStamp - (last.press?.timeStamp ?? 0) < INTERVAL;
      const isNext = isSoon && Math.hypot(x - last.x, y - last.y) <= DISTANCE;
      last = { press, timeStamp, x, y, count: isNext ? last.count + 1 : 1 };
    }
    if (last.count > detail) Object.defineProperty(event, "detail", { value: last.count });
  }
  window.addEventListener("pointerdown", notePress, true);
  window.addEventListener("click", count, true);
}
