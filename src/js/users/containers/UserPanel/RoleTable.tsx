import type { ReactElement, ReactNode } from "react";
import { ResponsiveTable } from "../../../common/components/ResponsiveTable";
import type { Id } from "../../../common/records/UserRecord";
import classes from "./UserPanel.module.css";

/** What somebody is, or may do, at each organisation; the last row adds one. */
export function RoleTable({ organisation, children }: { organisation: string; children: ReactNode }): ReactElement {
  return (
    <ResponsiveTable className={classes.table}>
      <thead>
        <tr>
          <th>ID</th>
          <th>{organisation}</th>
          <th>Roles</th>
          <th aria-label="Change" />
        </tr>
      </thead>
      <tbody>{children}</tbody>
    </ResponsiveTable>
  );
}

type RoleRowProps = {
  organisation: { id: Id; name: string; hospitalName?: string };
  /** The select. */
  children: ReactNode;
  button?: ReactNode;
};

export function RoleRow({ organisation, children, button }: RoleRowProps): ReactElement {
  return (
    <tr>
      <td>{organisation.id}</td>
      <td>
        {organisation.name}
        {organisation.hospitalName && <small>{organisation.hospitalName}</small>}
      </td>
      <td>{children}</td>
      <td>{button}</td>
    </tr>
  );
}
