import type { ReactElement } from "react";
import classes from "./Badge.module.css";
import type { DepartmentBadge } from "./departments";

/** A service that somebody belongs to. */
export function Badge({ initials, name, colour }: DepartmentBadge): ReactElement {
  return (
    <abbr className={classes.badge} style={{ background: colour }} title={`${initials}: ${name}`}>
      {initials}
    </abbr>
  );
}
