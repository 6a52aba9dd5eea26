import { withLatLng } from "../../../common/components/Map/positions";
import type { PracticeCount } from "../../../common/records/figures/ReferrerStatistics";

type PracticeGroup = { first: PracticeCount; items: PracticeCount[]; count: number };

export const practiceWithLatLng = ({ practice }: PracticeCount): boolean => withLatLng(practice);

/** The practices that share a position, each group with its largest count. The largest come last, over the others. */
export function groupsByPlace(entries: readonly PracticeCount[]): PracticeGroup[] {
  const groups = new Map<string, PracticeGroup>();
  for (const entry of entries) {
    const place = `${entry.practice.lat}-${entry.practice.lng}`;
    const { first, items, count } = groups.get(place) ?? { first: entry, items: [], count: 0 };
    groups.set(place, { first, items: [...items, entry], count: Math.max(count, entry.count) });
  }
  return [...groups.values()].sort((one, other) => one.count - other.count);
}
