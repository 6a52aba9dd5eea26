/**
 * Beside a longer column this one goes with the page until its end is in sight, upwards until its beginning is, and rests
 * there. Nothing but scrolling moves it: an outcome that brings more fields stays where it was chosen.
 */
export function goWithPage(column: HTMLElement | null): (() => void) | undefined {
  return column?.parentElement ? restWithin(column.parentElement, column) : undefined;
}

/** The browser moves it, within limits that hold until the page is scrolled the other way: a script would come too late. */
function restWithin(area: HTMLElement, column: HTMLElement): () => void {
  /** At first down: a jump from the top of the page must not move what is pressed right after it. */
  let direction: "up" | "down" | undefined = "down";
  let scrolled = window.scrollY;
  /** From the top of the area. */
  let place = 0;

  const topOf = (element: Element): number => element.getBoundingClientRect().top;
  const covered = (): number => Number.parseFloat(getComputedStyle(document.documentElement).scrollPaddingTop) || 0;
  /** The highest place of its top: its end is in sight there. */
  const highest = (): number => Math.min(covered(), window.innerHeight - column.offsetHeight);

  /** Where it stood is within the limits: setting them moves nothing. The page may have gone on meanwhile. */
  function limit(): void {
    const top = topOf(area) + place + window.scrollY - scrolled;
    const lowest = Math.max(top, covered());
    area.style.setProperty("--place", `${place}px`);
    column.style.top = direction === "down" ? `${Math.min(top, highest())}px` : "";
    column.style.bottom = direction === "up" ? `${window.innerHeight - column.offsetHeight - lowest}px` : "";
  }

  function follow(): void {
    const moved = scrolled - window.scrollY;
    const turned = moved > 0 ? "up" : "down";
    scrolled = window.scrollY;
    if (turned === direction) {
      place = topOf(column) - topOf(area);
      return;
    }
    // The page may have jumped: as far as the column may go, it has gone with it.
    const top = topOf(area) + place;
    const former = top - moved;
    const rests =
      turned === "up" ? Math.min(top, Math.max(former, covered())) : Math.max(top, Math.min(former, highest()));
    place = Math.max(0, Math.min(rests - topOf(area), area.offsetHeight - column.offsetHeight));
    direction = turned;
    limit();
  }

  /** At rest it would not move when the browser scrolls to a field that is out of sight. */
  function release({ target }: FocusEvent): void {
    const { top, bottom } = (target as Element).getBoundingClientRect();
    if (top >= covered() && bottom <= window.innerHeight) return;
    direction = undefined;
    limit();
    if (bottom <= covered() || top >= window.innerHeight) (target as Element).scrollIntoView({ block: "nearest" });
  }

  limit();
  const resizing = new ResizeObserver(limit);
  resizing.observe(column);
  window.addEventListener("resize", limit);
  window.addEventListener("scroll", follow);
  column.addEventListener("focusin", release);
  return () => {
    resizing.disconnect();
    window.removeEventListener("resize", limit);
    window.removeEventListener("scroll", follow);
    column.removeEventListener("focusin", release);
    area.style.removeProperty("--place");
    Object.assign(column.style, { top: "", bottom: "" });
  };
}
