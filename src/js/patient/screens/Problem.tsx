import type { ReactElement, ReactNode } from "react";
import classes from "./Problem.module.css";

type ProblemProps = {
  id?: string;
  /** It comes by itself: the page must not move under the patient's thumb. */
  isNews?: boolean;
  children: ReactNode;
};

function bringIntoView(problem: HTMLElement | null): void {
  problem?.scrollIntoView({ block: "center" });
}

/** Why the patient can't go on yet; read out as soon as it is there. */
export function Problem({ id, isNews, children }: ProblemProps): ReactElement {
  return (
    <p ref={isNews ? undefined : bringIntoView} id={id} role="alert" className={classes.problem}>
      {children}
    </p>
  );
}
