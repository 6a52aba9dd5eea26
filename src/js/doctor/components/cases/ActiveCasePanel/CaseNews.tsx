/*
 * Draws an icon, a heading and whatever the caller adds beneath. The box has the status role, so
 * that screen readers announce a change in it without the focus being moved.
 */
import type { ReactElement, ReactNode } from "react";
import { MaterialIcon } from "../../../../common/components/controls/MaterialIcon";
import { ScreenHeading } from "../../../../common/components/frame/ScreenHeading";
import classes from "./ActiveCasePanel.module.css";

type CaseNewsProps = { icon: string; title: ReactNode; children?: ReactNode };

/** How the case stands, under one large icon. */
export function CaseNews({ icon, title, children }: CaseNewsProps): ReactElement {
  return (
    <div className={classes.news} role="status">
      <MaterialIcon name={icon} />
      <ScreenHeading level="h2">{title}</ScreenHeading>
      {children}
    </div>
  );
}
