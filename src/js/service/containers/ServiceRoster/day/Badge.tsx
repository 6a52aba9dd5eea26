/*
 * Draws a department as its initials on its colour, with the name in the tooltip, and a key that
 * writes the names out beside the same badges.
 */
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

/** What the badges on the screen stand for. */
export function BadgeKey({ badges }: { badges: DepartmentBadge[] }): ReactElement | null {
  // Without this check the word "Key:" would stand alone.
  if (badges.length === 0) return null;
  return (
    <p className={classes.key}>
      Key:
      {badges.map((badge) => (
        <span key={badge.id}>
          <Badge {...badge} /> {badge.name}
        </span>
      ))}
    </p>
  );
}
