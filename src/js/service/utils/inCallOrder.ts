import { List } from "immutable";
import type { RosterEntry } from "../../common/records/services/RosterEntry";
import type { ServiceRecord, ServiceUserEntry } from "../../common/records/services/ServiceRecord";
import type { Persistent } from "../../common/utils/store/persistent";
import { ISO_DATE, toIsoDate } from "../../common/utils/times/dates";
import { ukTime } from "../../common/utils/times/ukTime";

/** An order is saved for a day to come, "DD/MM/YYYY", or else for today. */
export const isToCome = (day: string | null): boolean => toIsoDate(day ?? "") > ukTime().format(ISO_DATE);

/** The service's specialists as they are called on that day. The service has today's order, the roster that of its day. */
export function inCallOrder(
  service: Persistent<ServiceRecord> | null,
  roster: List<Persistent<RosterEntry>>,
  day: string | null,
): List<Persistent<ServiceUserEntry>> {
  const specialists = service?.get("specialists") ?? List();
  if (!isToCome(day)) return specialists;
  const places = new Map(roster.map((entry, place) => [entry.get("specialist").get("id"), place]));
  return specialists.sortBy((specialist) => places.get(specialist.get("id")) ?? places.size);
}
