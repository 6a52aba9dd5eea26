import type { ReactElement, ReactNode } from "react";
import classes from "./Media.module.css";

type ClickToDownloadProps = {
  /** The file's picture. */
  children: ReactNode;
  label: string;
  onClick?: () => void;
};

/** Stands for a file that can't be shown here, or not yet. */
export function ClickToDownload({ children, label, onClick }: ClickToDownloadProps): ReactElement {
  if (!onClick) {
    return (
      <div className={classes.standIn} role="status">
        {children}
        <span className={classes.label}>{label}</span>
      </div>
    );
  }
  return (
    <button type="button" className={classes.standIn} onClick={onClick}>
      {children}
      <span className={classes.label}>{label}</span>
    </button>
  );
}
