/*
 * A button that copies an NHS number and confirms it with a toast, or offers the number in a
 * prompt when the copy is refused.
 */
import type { ReactElement } from "react";
import { copyShortcut, copyText } from "../../platform/clipboard";
import classes from "./CopyNhsNumber.module.css";

/** Copies the number without its hyphens, and says so only when the copy was accepted. */
export function CopyNhsNumber({ nhsNumber }: { nhsNumber: string }): ReactElement {
  const copy = async (): Promise<void> => {
    // "943-476-5919" becomes "9434765919", and the prompt offers the same digits.
    const digits = nhsNumber.replaceAll("-", "");
    if (!(await copyText(digits))) {
      window.prompt(`Press ${copyShortcut()} to copy`, digits);
      return;
    }
    // The toasts are loaded only after a successful copy.
    const { message } = await import("../toasts");
    message.success("The NHS number is copied to the clipboard");
  };
  return (
    <button type="button" className={classes.copy} title="Tap to copy NHS Number" onClick={copy}>
      <i className="fa fa-copy" aria-hidden="true" />
      <span className="visually-hidden">Tap to copy NHS Number</span>
    </button>
  );
}
