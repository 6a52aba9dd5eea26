/*
 * Shows a spinner on a layer over the window and holds back clicks and Escape meant for what lies
 * beneath. The listeners live as long as `show` is true. If the wait can be cancelled, the spinner
 * is a button that asks first, and the answer counts only if the same wait is still running.
 */
import { type ReactElement, useEffect, useRef } from "react";
import { confirmed } from "../../actions/confirmed";
import { LAYERS } from "../../styles/theme";
import type { Dispatch } from "../../utils/store/buildActions";
import classes from "./Loading.module.css";

type LoadingProps = {
  show: boolean;
  underDialogs?: boolean;
  progress?: number | null;
  /** The running wait's cancel function: one wait's question never cancels another. */
  cancellable?: (() => void) | false;
  /**
   * Does the cancelling; `cancellable` is never called here, only tested and compared.
   */
  onCancel?: () => void;
  dispatch?: Dispatch;
};

/** Covers the whole window while the application waits, so that nobody acts twice. */
export function Loading({
  show,
  underDialogs,
  progress,
  cancellable,
  onCancel,
  dispatch,
}: LoadingProps): ReactElement | null {
  const running = useRef<LoadingProps["cancellable"]>(false);
  // Runs after each render, so that a question still open can see the newest wait, or false once
  // nothing is shown.
  useEffect(() => {
    running.current = show && cancellable;
  });

  // Must stand before the early return, as hooks have to run in every render. The returned cleanup
  // removes the listeners when the wait ends or the component goes.
  useEffect(() => (show ? refuseCoveredInput() : undefined), [show]);

  if (!show) return null;

  async function askToCancel(): Promise<void> {
    if (!dispatch) return;
    const message = "Are you sure you want to cancel this operation?";
    // If wait A ends and B starts while the question is open, the ref holds B's function but this
    // closure still has A's, so a late yes does nothing.
    if ((await confirmed({ dispatch }, { message })) && running.current === cancellable) onCancel?.();
  }

  // A progress of 0 shows no figure, the same as null.
  const spinner = (
    <>
      <span className={classes.arc} />
      <span className={classes.arc} />
      <span className={classes.arc} />
      {progress ? <span className={classes.progress}>{progress}%</span> : null}
    </>
  );

  return (
    <div
      className={classes.layer}
      style={{ zIndex: underDialogs ? LAYERS.dialog - 1 : LAYERS.busy }}
      role="status"
      aria-label="Please wait"
    >
      {cancellable ? (
        <button type="button" className={classes.spinner} aria-label="Cancel this operation" onClick={askToCancel}>
          {spinner}
        </button>
      ) : (
        <div className={classes.spinner}>{spinner}</div>
      )}
    </div>
  );
}

/** The layer stops the mouse; a key would still press the button that has the focus, or close what lies under it. */
function refuseCoveredInput(): () => void {
  const refuse = (event: Event): void => {
    event.preventDefault();
    event.stopPropagation();
  };
  const refuseClick = (event: MouseEvent): void => {
    // Clicks made by script pass, and so do those on elements above the layer, such as the cancel
    // button or a dialog.
    if (event.isTrusted && isCovered(event.target as Element)) refuse(event);
  };
  const refuseEscape = (event: KeyboardEvent): void => {
    const focused = document.activeElement ?? document.body;
    if (event.key === "Escape" && (focused === document.body || isCovered(focused))) refuse(event);
  };
  // Capturing on the window comes before the handlers of elements inside the page; removal needs
  // the same `true`.
  window.addEventListener("click", refuseClick, true);
  window.addEventListener("keydown", refuseEscape, true);
  return () => {
    window.removeEventListener("click", refuseClick, true);
    window.removeEventListener("keydown", refuseEscape, true);
  };
}

/**
 * Tests the centre only: a box at x 20, y 10, 100 wide and 40 high is probed at (70, 30). A centre
 * outside the viewport finds no element and counts as covered.
 */
function isCovered(element: Element): boolean {
  const { x, y, width, height } = element.getBoundingClientRect();
  return !element.contains(document.elementFromPoint(x + width / 2, y + height / 2));
}
