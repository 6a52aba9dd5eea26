/*
 * Shows one page out of a list and lets the reader turn it with dots or arrows, which all go
 * through turnTo. The position lives in local state together with the owner's last request, so
 * both the owner and the reader can move it. The owner supplies the drawing of a page as a
 * function, and Sheet provides the frame with the bar on top.
 */
import { type ReactElement, type ReactNode, type Ref, useRef, useState } from "react";
import type { CaseRecord } from "../../records/cases/CaseRecord";
import { classNames } from "../../utils/screen/styled";
import { MaterialIcon } from "../controls/MaterialIcon";
import classes from "./ReportPreview.module.css";

/** How a viewer's owner steers its pages. */
export type PagingProps = {
  /** The reader is turned to it whenever it changes. */
  currentPage?: number;
  /**
   * Called with the position counted from 0 after the reader turns a page, not when currentPage
   * moves it.
   */
  onSelectPage?: (position: number) => void;
  hidePageIndicator?: boolean;
  /**
   * These arrows do not depend on hidePageIndicator and, unlike those in the corners, can be
   * reached by keyboard.
   */
  showSwitchArrow?: boolean;
};

type PagedSheetProps<Page> = PagingProps & {
  call: CaseRecord;
  pages: Page[];
  bar: ReactNode;
  children: (page: Page, position: number) => ReactNode;
};

/** A case's pages, one at a time, under the bar of what can be done with all of them. */
export function PagedSheet<Page>(props: PagedSheetProps<Page>): ReactElement | null {
  const { call, pages, bar, currentPage = 0, onSelectPage, hidePageIndicator, showSwitchArrow, children } = props;
  const [shown, setShown] = useState({ position: currentPage, askedFor: currentPage });
  // Another page is asked for from outside; until then the reader's own turns count.
  if (shown.askedFor !== currentPage) setShown({ position: currentPage, askedFor: currentPage });
  const viewer = useRef<HTMLDivElement>(null);
  const last = pages.length - 1;
  // The list may have become shorter since the last turn: with position 4 and three pages left,
  // last is 2 and page 2 is shown. An empty list gives -1, finds no page and draws nothing.
  const position = Math.min(shown.position, last);
  const page = pages[position];
  if (page === undefined) return null;

  function turnTo(next: number): void {
    // Keeping askedFor as it was matters: if it changed here, the comparison during the next
    // render would throw the reader back to currentPage.
    setShown({ ...shown, position: next });
    // A page begins with what it is.
    if ((viewer.current?.getBoundingClientRect().top ?? 0) < 0) viewer.current?.scrollIntoView();
    onSelectPage?.(next);
  }
  const turns = [
    { side: "left", next: position - 1 },
    { side: "right", next: position + 1 },
  ] as const;
  // On the first page only "right" remains, on the last only "left", and a single page offers
  // neither, so turnTo gets no position outside the list from an arrow.
  const offered = turns.filter(({ next }) => next >= 0 && next <= last);
  return (
    <Sheet ref={viewer} bar={bar}>
      {children(page, position)}
      {!hidePageIndicator && last > 0 && (
        <nav className={classes.indicator} aria-label="Pages">
          <b>
            Case ID: {call.id} · Page {position + 1} of {pages.length}
          </b>
          <div>
            {pages.map((_, dot) => (
              <button
                // biome-ignore lint/suspicious/noArrayIndexKey: a page is its number
                key={dot}
                type="button"
                className={classNames(classes.dot, dot === position && classes.current)}
                aria-label={`Page ${dot + 1}`}
                aria-current={dot === position ? "page" : undefined}
                onClick={() => turnTo(dot)}
              />
            ))}
          </div>
          {/* For the pointer alone: the dots do the same. */}
          {offered.map(({ side, next }) => (
            <button
              key={side}
              type="button"
              tabIndex={-1}
              aria-hidden="true"
              className={classNames(classes.corner, classes[side])}
              onClick={() => turnTo(next)}
            >
              <MaterialIcon name={`chevron_${side}`} />
            </button>
          ))}
        </nav>
      )}
      {showSwitchArrow && (
        <div className={classes.turns}>
          {offered.map(({ side, next }) => (
            <button
              key={side}
              type="button"
              className={classNames(classes.turn, classes[side])}
              aria-label={side === "left" ? "Previous page" : "Next page"}
              onClick={() => turnTo(next)}
            >
              <MaterialIcon name={`chevron_${side}`} />
            </button>
          ))}
        </div>
      )}
    </Sheet>
  );
}

type SheetProps = { bar: ReactNode; children: ReactNode; ref?: Ref<HTMLDivElement> };

/**
 * The ref sits on the outer element, so scrolling to it brings the bar into view along with the
 * page.
 */
export function Sheet({ bar, children, ref }: SheetProps): ReactElement {
  return (
    <div ref={ref} className={classes.viewer}>
      {bar}
      <article className={classNames(classes.sheet, "selectable-text")}>{children}</article>
    </div>
  );
}
