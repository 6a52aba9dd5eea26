import type { ReactElement, ReactNode } from "react";
import classes from "./SettingsList.module.css";

type SettingsListProps = {
  /** What a screen reader calls it. */
  label: string;
  /** The row that adds an item. */
  header?: ReactNode;
  /** For one that may have no items. */
  emptyText?: string;
  /** One `li` for each item. */
  children: ReactNode[];
};

/** A setting that is a list. */
export function SettingsList({ label, header, emptyText, children }: SettingsListProps): ReactElement {
  return (
    <div className={classes.frame}>
      {header && <div className={classes.header}>{header}</div>}
      <div tabIndex={-1} data-items>
        {children.length > 0 ? (
          <ul aria-label={label} className={classes.items}>
            {children}
          </ul>
        ) : (
          <p className={classes.empty}>{emptyText}</p>
        )}
      </div>
    </div>
  );
}
