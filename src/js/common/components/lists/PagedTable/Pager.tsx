/*
 * Turns pages by a select and two buttons that appear only where there is a page to go to. Its
 * `Page` type also describes the position for `PageButtons`.
 */
import { Button } from "antd";
import type { ReactElement } from "react";
import { PlainSelect } from "../../controls/PlainSelect";
import classes from "./Pager.module.css";
import { useReadFromTop } from "./useReadFromTop";

export type Page = {
  /** Of the page's first row in the whole list. */
  offset: number;
  /** Rows on a page. */
  max: number;
  /** Rows in the whole list. */
  count: number;
};

type PagerProps = Page & { onFetchAtOffset?: (offset: number) => void };

export function Pager({ offset, max, count, onFetchAtOffset }: PagerProps): ReactElement {
  const pages = Math.ceil(count / max);
  // Counts from zero, unlike `PageButtons`: offset 40 with 20 rows a page is 2, which the select
  // labels 3, and `turnTo(2)` leads back to offset 40. Select values are strings, hence the
  // conversions below.
  const current = Math.floor(offset / max);
  // Without a handler, choosing a page does nothing.
  const turnTo = (page: number): void => onFetchAtOffset?.(page * max);
  const pager = useReadFromTop<HTMLElement>(offset);

  return (
    <nav ref={pager} className={classes.pager} aria-label="Pages">
      {current > 0 && (
        <Button size="small" className={classes.previous} onClick={() => turnTo(current - 1)}>
          Previous
        </Button>
      )}
      <span className={classes.chooser}>
        <PlainSelect
          className={classes.page}
          aria-label="Page"
          options={Array.from({ length: pages }, (_, page) => ({ value: String(page), label: String(page + 1) }))}
          value={String(current)}
          onChange={(page) => turnTo(Number(page))}
        />
        {` / ${pages}`}
      </span>
      {current < pages - 1 && (
        <Button size="small" className={classes.next} onClick={() => turnTo(current + 1)}>
          Next
        </Button>
      )}
    </nav>
  );
}
