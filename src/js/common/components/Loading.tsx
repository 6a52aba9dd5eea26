/*
 * Lays a spinner over the window while show is true, with a percentage if there is one. A wait
 * that can be cancelled makes the spinner a button, which asks for confirmation before onCancel is
 * called. Meanwhile a listener on the window swallows clicks on whatever is covered. A ref carries
 * the present cancel function to the confirmation, whose answer may come many renders later.
 */
import { type ReactElement, useEffect, useRef } from "react";
import { UIActions } from "../actions/UIActions";
import { LAYERS } from "../styles/theme";
import type { Dispatch } from "../utils/buildActions";
import classes from "./Loading.module.css";

type LoadingProps = {
  show: boolean;
  progress?: number | null;
  /** The running wait's cancel function: one wait's question never cancels another. */
  cancellable?: (() => void) | false;
  onCancel?: () => void;
  dispatch?: Dispatch;
};

/** Covers the whole window while the application waits, so that nobody acts twice. */
export function Loading({ show, progress, cancellable, onCancel, dispatch }: LoadingProps): ReactElement | null {
  const running = useRef<LoadingProps["cancellable"]>(false);
  // There is no dependency list, so this runs after every render. Once show is false the ref holds
  // false, and a late answer matches nothing.
  useEffect(() => {
    running.current = show && cancellable;
  });

  // The function that comes back is the effect's cleanup: the listener goes when show turns false
  // or the component unmounts.
  useEffect(() => (show ? refuseCoveredClicks() : undefined), [show]);

  if (!show) return null;

  const askToCancel = (): void => {
    const asked = cancellable;
    dispatch?.(
      UIActions.Actions.ShowConfirmation({
        message: "Are you sure you want to cancel this operation?",
        aboveBusy: true,
        callback: (confirmed) => {
          // If the first wait has ended and a second one runs, the ref holds the second's function
          // and a late yes does nothing. Functions are compared by identity, so a caller has to
          // pass the same one throughout a wait.
          if (confirmed && running.current === asked) onCancel?.();
        },
      }),
    );
  };

  const spinner = (
    <>
      <span className={classes.arc} />
      <span className={classes.arc} />
      <span className={classes.arc} />
      {progress ? <span className={classes.progress}>{progress}%</span> : null}
    </>
  );

  return (
    <div className={classes.layer} style={{ zIndex: LAYERS.busy }} role="status" aria-label="Please wait">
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

/** The layer stops the mouse; a key would still press the button that has the focus, again and again. */
function refuseCoveredClicks(): () => void {
  const refuse = (event: MouseEvent): void => {
    const pressed = event.target as Element;
    const { x, y, width, height } = pressed.getBoundingClientRect();
    // An element is covered when something outside it lies at its middle. For a middle outside the
    // viewport elementFromPoint gives null, which counts as covered too. The spinner button finds
    // itself there and stays usable.
    const isCovered = !pressed.contains(document.elementFromPoint(x + width / 2, y + height / 2));
    // Clicks made by a script are not trusted events and pass; a click that comes from a key press
    // is trusted and can be refused.
    if (!event.isTrusted || !isCovered) return;
    event.preventDefault();
    event.stopPropagation();
  };
  // Capturing at the window comes before handlers further down, so stopping the event here keeps
  // it from them.
  window.addEventListener("click", refuse, true);
  return () => window.removeEventListener("click", refuse, true);
}
