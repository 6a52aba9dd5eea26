/*
 * Offers page buttons for a list that is fetched by offset. The page count and the current page
 * are worked out from offset, max and count on each render; a press turns its page back into an
 * offset and hands it to onFetchAtOffset, and the caller's new offset then moves the mark.
 */
import { Button } from "antd";
import type { ReactElement } from "react";
import type { Page } from "../../../common/components/PagedTable/Pager";
import classes from "./PageButtons.module.css";

const MOST_NUMBERS = 6;

/** The pages around the one that is shown, and the way to both ends. */
export function PageButtons({
  offset,
  max,
  count,
  onFetchAtOffset,
}: Page & { onFetchAtOffset: (offset: number) => void }): ReactElement | null {
  if (count <= max) return null;
  const pages = Math.ceil(count / max);
  const current = Math.floor(offset / max) + 1;
  // Keeps the window inside the pages. Of 20 pages, page 10 gives 7 to 12 and page 20 gives 15 to
  // 20; with 4 pages the inner value is below 1 and the numbers start at 1.
  const first = Math.max(1, Math.min(current - MOST_NUMBERS / 2, pages - MOST_NUMBERS + 1));
  const numbers = Array.from({ length: Math.min(pages, MOST_NUMBERS) }, (_, index) => first + index);
  const turnTo = (page: number): void => onFetchAtOffset((page - 1) * max);

  const arrow = (label: string, glyph: string, page: number): ReactElement => (
    <Button
      aria-label={label}
      disabled={page < 1 || page > pages || page === current}
      icon={<i className={`fa fa-angle-${glyph}`} aria-hidden="true" />}
      onClick={() => turnTo(page)}
    />
  );
  return (
    <nav className={classes.pages} aria-label="Pages">
      {arrow("First page", "double-left", 1)}
      {arrow("Previous page", "left", current - 1)}
      {numbers.map((page) => (
        <Button
          key={page}
          type={page === current ? "primary" : "default"}
          aria-current={page === current ? "page" : undefined}
          onClick={() => turnTo(page)}
        >
          {page}
        </Button>
      ))}
      {arrow("Next page", "right", current + 1)}
      {arrow("Last page", "double-right", pages)}
    </nav>
  );
}
