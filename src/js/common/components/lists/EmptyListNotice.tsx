import type { ReactElement, ReactNode } from "react";
import classes from "./EmptyListNotice.module.css";

type EmptyListNoticeProps = {
  glyph: "exclamation-circle" | "hourglass-half" | "info-circle" | "thumbs-up" | "warning";
  children: ReactNode;
};

/** Stands in place of a list or panel that has nothing to show. */
export function EmptyListNotice({ glyph, children }: EmptyListNoticeProps): ReactElement {
  return (
    <div className={classes.notice}>
      <i className={`fa fa-${glyph}`} aria-hidden="true" />
      <span>{children}</span>
    </div>
  );
}
