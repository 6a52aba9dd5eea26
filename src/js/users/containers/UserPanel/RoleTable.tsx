/*
 * Lays out the table of somebody's organisations and roles, one row for each. RoleTable gives the
 * frame with four column headings, and its callers fill the body with RoleRow elements. A row
 * shows either a known organisation or, in the same place, an element such as a picker, and
 * nameInFull writes an organisation as one line of text.
 */
import { isValidElement, type ReactElement, type ReactNode } from "react";
import { ResponsiveTable } from "../../../common/components/lists/ResponsiveTable";
import type { Id } from "../../../common/records/people/UserRecord";
import classes from "./UserPanel.module.css";

/** What somebody is, or may do, at each organisation; the last row adds one. */
export function RoleTable({ organisation, children }: { organisation: string; children: ReactNode }): ReactElement {
  return (
    <ResponsiveTable className={classes.table}>
      <thead>
        <tr>
          <th className={classes.id}>ID</th>
          <th>{organisation}</th>
          <th className={classes.choice}>Roles</th>
          <th className={classes.change}>
            <span className="visually-hidden">Change</span>
          </th>
        </tr>
      </thead>
      <tbody>{children}</tbody>
    </ResponsiveTable>
  );
}

type Organisation = { id: Id; name: string; hospitalName?: string };

/** For a question: services of several hospitals have the same name. */
export const nameInFull = ({ name, hospitalName }: Organisation): string =>
  hospitalName ? `${name} (${hospitalName})` : name;

type RoleRowProps = {
  /** Or where one is chosen. */
  organisation: Organisation | ReactElement;
  /** The select. */
  children?: ReactNode;
  /**
   * The last cell is there even without one, so its column stays in place.
   */
  button?: ReactNode;
};

/**
 * An element in place of a record spans the cells for the ID and the name. Without children it
 * takes the roles column too, so the row still fills four columns: 2 + 1 + 1, or 3 + 1.
 */
export function RoleRow({ organisation, children, button }: RoleRowProps): ReactElement {
  return (
    <tr>
      {isValidElement(organisation) ? (
        <td colSpan={children ? 2 : 3}>{organisation}</td>
      ) : (
        <>
          <td className={classes.id}>{organisation.id}</td>
          <td>
            {organisation.name}
            {organisation.hospitalName && <small>{organisation.hospitalName}</small>}
          </td>
        </>
      )}
      {children && <td className={classes.choice}>{children}</td>}
      <td className={classes.change}>{button}</td>
    </tr>
  );
}
