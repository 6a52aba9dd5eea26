/*
 * A button with an icon that puts a patient's NHS number on the clipboard and tells the user so.
 */
import type { ReactElement } from "react";
import { copyWithNotice } from "../../utils/texts/copyWithNotice";
import classes from "./CopyNhsNumber.module.css";

/** Copies the number without its hyphens. */
export function CopyNhsNumber({ nhsNumber }: { nhsNumber: string }): ReactElement {
  // "123-456-7890" is copied as "1234567890"; characters other than hyphens stay as they are.
  const copy = (): Promise<void> =>
    copyWithNotice(nhsNumber.replaceAll("-", ""), "The NHS number is copied to the clipboard");
  return (
    <button type="button" className={classes.copy} title="Tap to copy NHS Number" onClick={copy}>
      <i className="fa fa-copy" aria-hidden="true" />
      <span className="visually-hidden">Tap to copy NHS Number</span>
    </button>
  );
}
