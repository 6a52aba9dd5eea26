/*
 * Lists the system pages as ordinary links, so choosing one loads its address and dispatches
 * nothing; the address is also the key and has to be unique.
 */
import type { ReactElement } from "react";
import type { SystemArea } from "../../utils/session/systemAreas";
import classes from "./OrganisationItem.module.css";

export function SystemListing({ areas }: { areas: SystemArea[] }): ReactElement {
  return (
    <ul className={classes.list}>
      {areas.map(({ name, icon, address }) => (
        <li key={address}>
          <a className={classes.item} href={address}>
            <i className={`fa ${icon}`} aria-hidden="true" />
            {name}
          </a>
        </li>
      ))}
    </ul>
  );
}
