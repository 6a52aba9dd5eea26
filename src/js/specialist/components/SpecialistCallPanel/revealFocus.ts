import type { FocusEvent } from "react";

/**
 * A column that rests at the window's lower edge moves with the page, so that the browser can't scroll to what lies above
 * the window: the page goes back to where the column has not come to rest yet.
 */
export function revealFocus({ target, currentTarget: column }: FocusEvent<HTMLElement>): void {
  const { top } = target.getBoundingClientRect();
  const covered = Number.parseFloat(getComputedStyle(document.documentElement).scrollPaddingTop) || 0;
  const area = column.parentElement;
  if (!area || getComputedStyle(column).position !== "sticky" || top >= covered) return;
  const place = top - column.getBoundingClientRect().top;
  window.scrollBy({ top: area.getBoundingClientRect().top + place - covered });
}
