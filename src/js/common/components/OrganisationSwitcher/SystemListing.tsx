import type { MapOf } from "immutable";
import type { ReactElement } from "react";
import type { UserState } from "../../reducers/user";
import { isApp } from "../../utils/device";
import classes from "./OrganisationItem.module.css";

type SystemArea = { name: string; icon: string; address: string };

/** What the user may do for the system as a whole; the phone application has no pages for it. */
export function systemAreasOf(user: MapOf<UserState>): SystemArea[] {
  if (isApp()) return [];
  const mayDoAll = user.get("canAdministerSystem");
  const areas: SystemArea[] = [];
  if (mayDoAll || user.get("canManageSystemUsers") || user.get("canManageSystemPractices")) {
    areas.push({ name: "Vornalix Administration", icon: "fa-users", address: "/vornalixAdmin" });
  }
  if (mayDoAll || user.get("canReportUsage")) {
    areas.push({ name: "View usage reports", icon: "fa-bar-chart", address: "/reports" });
  }
  return areas;
}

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
