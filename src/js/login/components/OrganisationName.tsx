/*
 * Shows an organisation's name, preceded by its hospital in small print unless that is empty or
 * absent.
 */
import type { ReactElement } from "react";
import type { OrganisationEntry } from "../../common/records/people/UserRecord";
import classes from "./OrganisationName.module.css";

export function OrganisationName({ name, hospitalName }: OrganisationEntry): ReactElement {
  return (
    <span className={classes.name}>
      {hospitalName && <small>{hospitalName}</small>}
      {name}
    </span>
  );
}
