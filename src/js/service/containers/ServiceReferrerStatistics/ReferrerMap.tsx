/*
 * Places the referring practices on a map, with markers sized by their number of referrals.
 * Entries without a position are dropped first; the rest set the scale and are grouped by place. A
 * group of several becomes one merged marker, a single practice its own.
 */
import { memo } from "react";
import { FiguresMap, scaleOf } from "../../../common/components/Map";
import type { PracticeCount, ServiceReferrerStatistics } from "../../../common/records/figures/ReferrerStatistics";
import { type Persistent, plain } from "../../../common/utils/store/persistent";
import type { FiguresService } from "./FiguresService";
import { groupsByPlace, practiceWithLatLng } from "./groupsByPlace";
import { homesOf } from "./homesOf";
import { MergedPracticeMarker, PracticeMarker } from "./PracticeMarker";

export type ReferralMapProps = {
  analytics?: Persistent<ServiceReferrerStatistics> | null;
  service?: FiguresService | null;
};

/** The practices that refer to the service. */
export const ReferrerMap = memo(function ReferrerMap({ analytics, service }: ReferralMapProps) {
  if (!analytics) return null;
  // Filtering has to come before the scale: a practice without a place but with 900 cases would
  // otherwise shrink every marker that is shown.
  const entries = plain<PracticeCount[]>(analytics.get("casesByPractices")).filter(practiceWithLatLng);
  const scale = scaleOf(entries);
  return (
    <FiguresMap name="Map of GP practices" homes={homesOf(service)} listed={entries.map(({ practice }) => practice)}>
      {groupsByPlace(entries).map(({ first, items, count }) => {
        const { lat, lng } = first.practice;
        // Serves as the key, since each group has a place of its own while names may repeat.
        const place = `${lat} ${lng}`;
        // `count` is that of the group, not of its first practice.
        const marker = { ...scale, count, lat, lng };
        return items.length > 1 ? (
          <MergedPracticeMarker key={place} {...marker} items={items} countDescription="Referrals" />
        ) : (
          <PracticeMarker key={place} {...marker} item={first} />
        );
      })}
    </FiguresMap>
  );
});
