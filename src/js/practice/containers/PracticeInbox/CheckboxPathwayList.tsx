/*
 * Shows pathways as checkboxes in sections, one for each service, and holds the function that
 * sorts a flat list of offered pathways into those sections. All sections work on one common
 * selection.
 */
import type { ReactElement } from "react";
import type { OfferedPathway } from "../../../common/records/cases/PracticeInbox";
import type { Id } from "../../../common/records/people/UserRecord";
import { CheckboxList } from "./CheckboxList";
import classes from "./checkboxes.module.css";
import type { Selection } from "./selection";

type ServicePathways = { departmentName: string; pathways: readonly { id: Id; name: string }[] };

type CheckboxPathwayListProps = Selection & { items?: Iterable<ServicePathways> };

/** The pathways of several services, each under its service's name. */
export function CheckboxPathwayList({ items = [], ...selection }: CheckboxPathwayListProps): ReactElement {
  // Each section gets the full selection, so a click in one service is worked out from the ticks
  // of all of them. The key adds the first pathway's id, since two services may bear the same
  // name.
  return (
    <div className={classes.column}>
      {Array.from(items, ({ departmentName, pathways }) => (
        <section key={`${departmentName} ${pathways[0]?.id}`} className={classes.column} aria-label={departmentName}>
          {departmentName && <h2 className={classes.service}>{departmentName}</h2>}
          <CheckboxList items={pathways.map(({ id, name }) => ({ value: id, label: name }))} {...selection} />
        </section>
      ))}
    </div>
  );
}

/** Pathways as the server offers them, under their services. */
export function byService(pathways: readonly OfferedPathway[]): ServicePathways[] {
  // The map keeps one entry per department, in order of first appearance. Pathways of departments
  // 3, 5 and 3 give two groups: first 3 with both of its pathways, then 5 with one.
  const services = new Map(pathways.map(({ departmentId, departmentName }) => [departmentId, departmentName]));
  return Array.from(services, ([id, departmentName]) => ({
    departmentName,
    pathways: pathways
      .filter(({ departmentId }) => departmentId === id)
      .map(({ pathwayId, pathwayName }) => ({ id: pathwayId, name: pathwayName })),
  }));
}
