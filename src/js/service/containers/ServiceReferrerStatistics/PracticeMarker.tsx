import type { ReactElement, ReactNode } from "react";
import { CountMarker, type CountScale, pointAt } from "../../../common/components/Map";
import type { Position, PracticeCount } from "../../../common/records/ReferrerStatistics";
import classes from "./PracticeMarker.module.css";

type MarkerProps = CountScale &
  Position & {
    color?: string;
    /** Its text in place of the count. */
    countLabel?: (item: PracticeCount) => string;
  };

/** What a colour made of no number reads. */
const NO_COLOUR = "#NANNANNAN";

const countOf = ({ count }: PracticeCount): string => String(count);

/** A practice that refers to the service. */
export function PracticeMarker(props: MarkerProps & { item: PracticeCount }): ReactElement {
  const { item, color, countLabel = countOf, lat, lng, ...scale } = props;
  const { practice } = item;
  return (
    <CountMarker
      {...scale}
      position={pointAt({ lat, lng })}
      color={color === NO_COLOUR ? undefined : color}
      heading={practice.name}
      name={`${practice.name}: ${countLabel(item)}`}
      details={
        <dl className={classes.details}>
          <Detail label="Address:">{practice.address}</Detail>
          {"gpCount" in practice && <Detail label="Number of GPs on-boarded onto Vornalix:">{practice.gpCount}</Detail>}
          {"patientCount" in practice && (
            <Detail label="Number of registered patients:">{practice.patientCount || " N/A "}</Detail>
          )}
          {"caseCount" in practice && <Detail label="Number of cases:">{practice.caseCount}</Detail>}
        </dl>
      }
    >
      {countLabel(item)}
    </CountMarker>
  );
}

/** Practices at one position. */
export function MergedPracticeMarker(
  props: MarkerProps & { items: PracticeCount[]; countDescription: string },
): ReactElement {
  const { items, countDescription, color, countLabel = countOf, lat, lng, ...scale } = props;
  return (
    <CountMarker
      {...scale}
      position={pointAt({ lat, lng })}
      color={color === NO_COLOUR ? undefined : color}
      heading={`${items.length} x Practices`}
      title="Click to see details"
      details={
        <>
          <dl className={classes.details}>
            <Detail label="Address:">{items[0]?.practice.address}</Detail>
          </dl>
          <table className={classes.practices}>
            <thead>
              <tr>
                <th scope="col">Practice</th>
                <th scope="col">{countDescription}</th>
              </tr>
            </thead>
            <tbody>
              {items.map((item) => (
                <tr key={item.practice.name}>
                  <td>{item.practice.name}</td>
                  <td>{countLabel(item)}</td>
                </tr>
              ))}
            </tbody>
          </table>
        </>
      }
    >
      <i className={`material-icons ${classes.several}`} aria-hidden="true">
        more_horiz
      </i>
    </CountMarker>
  );
}

function Detail({ label, children }: { label: string; children: ReactNode }): ReactElement {
  return (
    <div>
      <dt>{label}</dt> <dd>{children}</dd>
    </div>
  );
}
