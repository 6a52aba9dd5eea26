/*
 * Puts an icon button after the title. The icon is hidden from screen readers, so the button's
 * label alone names it; closing is left to `onClose`.
 */
import { Button } from "antd";
import type { ReactElement, ReactNode } from "react";
import classes from "./DialogTitle.module.css";

/** A dialog's title with a cross that closes it. */
export function DialogTitle({ children, onClose }: { children: ReactNode; onClose: () => void }): ReactElement {
  return (
    <div className={classes.title}>
      {children}
      <Button
        type="text"
        aria-label="Close"
        icon={<i className="fa fa-times" aria-hidden="true" />}
        onClick={onClose}
      />
    </div>
  );
}
