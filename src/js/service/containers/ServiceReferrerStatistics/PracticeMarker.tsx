/*
 * Draws the markers for referring practices, in one form for a single practice and another for
 * several at the same position. Both hand the scale, count and colour on to `CountMarker` and
 * supply their own heading and details. A single marker shows its count, while a merged one shows
 * dots and lists the practices in a table.
 */
import type { ReactElement, ReactNode } from "react";
import { CountMarker, type CountScale, pointAt } from "../../../common/components/Map";
import type { Position, PracticeCount } from "../../../common/records/figures/ReferrerStatistics";
import classes from "./PracticeMarker.module.css";

type MarkerProps = CountScale &
  Position & {
    color?: string;
    /** Its text in place of the count. */
    countLabel?: (item: PracticeCount) => string;
  };

/**
 * Used where the caller gives no `countLabel`.
 */
const countOf = ({ count }: PracticeCount): string => String(count);

/** A practice that refers to the service. */
export function PracticeMarker(props: MarkerProps & { item: PracticeCount }): ReactElement {
  // The position and the label are taken out here because they are passed on in another form; what
  // remains goes to `CountMarker` unchanged.
  const { item, countLabel = countOf, lat, lng, ...marker } = props;
  // A detail appears only if the practice has the field at all. A `gpCount` of 0 is therefore
  // shown as 0, but a `patientCount` of 0 as "N/A".
  const { practice } = item;
  return (
    <CountMarker
      {...marker}
      position={pointAt({ lat, lng })}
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
  // The address of the first item stands for the whole group, so all items must share one
  // position.
  const { items, countDescription, countLabel = countOf, lat, lng, ...marker } = props;
  return (
    <CountMarker
      {...marker}
      position={pointAt({ lat, lng })}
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
              {items.map((item, place) => (
                // biome-ignore lint/suspicious/noArrayIndexKey: names may be the same, and rows hold nothing of their own
                <tr key={place}>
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

/**
 * The space between term and value keeps them apart in the text, as in "Address: 1 Abbey Road". A
 * `div` may group such a pair within a `dl`.
 */
function Detail({ label, children }: { label: string; children: ReactNode }): ReactElement {
  return (
    <div>
      <dt>{label}</dt> <dd>{children}</dd>
    </div>
  );
}
