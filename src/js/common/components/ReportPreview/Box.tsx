import type { ReactElement, ReactNode } from "react";
import { classNames } from "../../utils/screen/styled";
import classes from "./ReportPreview.module.css";

/** A part of a page, under a heading of its own. */
export function Box({ title, children }: { title: ReactNode; children?: ReactNode }): ReactElement {
  return (
    <section className={classes.box}>
      <h3>{title}</h3>
      {children}
    </section>
  );
}

/** One or two fields beside each other. */
export function Line({ highlighted, children }: { highlighted?: boolean; children: ReactNode }): ReactElement {
  return <div className={classNames(classes.line, highlighted && classes.highlighted)}>{children}</div>;
}

export function Labelled({ label, children }: { label: string; children?: ReactNode }): ReactElement {
  return (
    <div>
      <b>{label}</b> {children}
    </div>
  );
}
