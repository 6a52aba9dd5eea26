/** A larger field shows enough of itself. */
const LARGEST = 0.5;

/**
 * Whoever goes from field to field by keyboard sees where they are, also where something stays at the window's edge.
 * Browsers heed its height only as far as the style sheet tells it, and not all of them do.
 */
export function uncoverFocus(): void {
  window.addEventListener("keydown", ({ key }) => {
    // By then the browser has moved the focus and scrolled, and has drawn neither.
    if (key === "Tab") requestAnimationFrame(uncover);
  });
}

function uncover(): void {
  const focused = document.activeElement;
  if (!focused) return;
  const { top, bottom, left, width, height } = focused.getBoundingClientRect();
  if (height > window.innerHeight * LARGEST) return;
  const isCovered = [top + 2, bottom - 2].some((y) => {
    const upmost = document.elementFromPoint(left + width / 2, y);
    return !focused.contains(upmost) && staysOver(focused, upmost);
  });
  if (isCovered) focused.scrollIntoView({ block: "center" });
}

/** What both stand in may stay, too. */
function staysOver(focused: Element, upmost: Element | null): boolean {
  if (!upmost || upmost.contains(focused)) return false;
  return getComputedStyle(upmost).position === "sticky" || staysOver(focused, upmost.parentElement);
}
