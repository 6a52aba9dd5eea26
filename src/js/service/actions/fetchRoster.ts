import type { RosterEntry } from "../../common/records/services/RosterEntry";
import { http } from "../../common/utils/server/http";
import { path } from "../../common/utils/server/path";

/** Of the service at this address, from one day to another; a third one says for which day they stand in call order. */
export const fetchRoster = (service: string, days: string[]): Promise<RosterEntry[]> =>
  http.get<RosterEntry[]>(`${service}/rosters${days.map(daySegment).join("")}`);

/** "DD/MM/YYYY" in an address: "/24-12-2024". */
export const daySegment = (day: string): string => path`/${day.replaceAll("/", "-")}`;
