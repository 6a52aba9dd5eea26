/*
 * Marks each service that has a place on a map around the practice, with its number of cases. The
 * entries are filtered first, then a common scale is worked out from those left, and each marker
 * gets that scale with its own count. The test for a place is exported, so that the panel around
 * the map can decide by the same rule whether a map is worth showing.
 */
import { memo, type ReactElement } from "react";
import {
  CountMarker,
  type CountScale,
  FiguresMap,
  placeOf,
  pointAt,
  scaleOf,
  withLatLng,
} from "../../../common/components/Map";
import type { PracticeReferrerStatistics, ServiceCount } from "../../../common/records/figures/ReferrerStatistics";
import type { PracticeRecord } from "../../../common/records/practices/PracticeRecord";
import { type Persistent, plain } from "../../../common/utils/store/persistent";

export type PracticeMapProps = {
  analytics: Persistent<PracticeReferrerStatistics>;
  practice: Persistent<PracticeRecord>;
};

export const serviceWithLatLng = ({ service }: ServiceCount): boolean => withLatLng(service);

/** The services that the practice refers to. */
export const ServiceMap = memo(function ServiceMap({ analytics, practice }: PracticeMapProps) {
  // The filter makes a new array, so the sort in place below leaves the array from `plain` as it
  // was. That sort puts smaller counts first and the largest last.
  const entries = plain<ServiceCount[]>(analytics.get("casesByServices")).filter(serviceWithLatLng);
  // Services without a place have no part in the scale.
  const scale = scaleOf(entries);
  return (
    <FiguresMap name="Map of services" homes={[placeOf(practice)]} listed={entries.map(({ service }) => service)}>
      {entries
        .sort((one, other) => one.count - other.count)
        .map(({ service, count }) => (
          <ServiceMarker key={`${service.hospital} ${service.name}`} {...scale} service={service} count={count} />
        ))}
    </FiguresMap>
  );
});

function ServiceMarker({ service, ...scale }: CountScale & Pick<ServiceCount, "service">): ReactElement {
  const { count } = scale;
  const heading = `${service.hospital} - ${service.name}`;
  // The title also serves as the marker's accessible name. A count of 1 gives "1 case"; 0 and 7
  // give "0 cases" and "7 cases".
  const title = `${heading}: ${count} case${count === 1 ? "" : "s"}`;
  return (
    <CountMarker
      {...scale}
      position={pointAt(service)}
      heading={heading}
      title={title}
      name={title}
      details={<span className="selectable-text">{service.address}</span>}
    >
      {count}
    </CountMarker>
  );
}
