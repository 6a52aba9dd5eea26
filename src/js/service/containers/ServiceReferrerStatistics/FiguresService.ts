import type { ServiceRecord } from "../../../common/records/services/ServiceRecord";
import type { Holding } from "../../../common/utils/store/holding";
import type { Persistent } from "../../../common/utils/store/persistent";

type Known = Partial<
  Pick<
    ServiceRecord,
    "name" | "address" | "lat" | "lng" | "sites" | "workingHours" | "workingHourFromMins" | "workingHourToMins"
  >
>;

/** What referral figures need to know of their service: its place and its working day. */
export type FiguresService = Holding<{ [Key in keyof Known]: Persistent<Known[Key]> }>;
