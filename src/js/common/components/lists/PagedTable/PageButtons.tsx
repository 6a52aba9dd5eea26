/*
 * Works out page numbers from a row offset and draws a sliding window of numbered buttons between
 * arrows. Pages count from one here, and `turnTo` converts back to an offset for the caller, who
 * fetches the rows and passes the new offset in.
 */
import { Button } from "antd";
import type { ReactElement } from "react";
import classes from "./PageButtons.module.css";
import type { Page } from "./Pager";
import { useReadFromTop } from "./useReadFromTop";

type PageButtonsProps = Page & {
  small?: boolean;
  /** How many pages have a button of their own. */
  mostNumbers?: number;
  onFetchAtOffset: (offset: number) => void;
};

/** The pages around the one that is shown, and the way to both ends. */
export function PageButtons(props: PageButtonsProps): ReactElement | null {
  const { offset, max, count, small, mostNumbers = 6, onFetchAtOffset } = props;
  const buttons = useReadFromTop<HTMLElement>(offset);
  // One page or an empty list needs no buttons. The hook above has to run before this return.
  if (count <= max) return null;
  const pages = Math.ceil(count / max);
  const current = Math.floor(offset / max) + 1;
  // Keeps the window within the list. Of 20 pages with 10 numbers, page 12 gives 7 to 16 and page
  // 19 gives 11 to 20; with only 3 pages it starts at 1. `mostNumbers` has to be even, or its half
  // makes fractional pages.
  const first = Math.max(1, Math.min(current - mostNumbers / 2, pages - mostNumbers + 1));
  const numbers = Array.from({ length: Math.min(pages, mostNumbers) }, (_, index) => first + index);
  const size = small ? "small" : "middle";
  const turnTo = (page: number): void => onFetchAtOffset((page - 1) * max);

  // The neighbours of the end pages, 0 and `pages` + 1, are out of range, which disables their
  // arrows.
  const arrow = (label: string, glyph: string, page: number): ReactElement => (
    <Button
      size={size}
      aria-label={label}
      disabled={page < 1 || page > pages || page === current}
      icon={<i className={`fa fa-angle-${glyph}`} aria-hidden="true" />}
      onClick={() => turnTo(page)}
    />
  );
  return (
    <nav ref={buttons} className={classes.pages} aria-label="Pages">
      {arrow("First page", "double-left", 1)}
      {arrow("Previous page", "left", current - 1)}
      {numbers.map((page) => (
        <Button
          key={page}
          size={size}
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
