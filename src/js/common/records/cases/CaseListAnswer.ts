import type { BookingEntry } from "../calls/BookingEntry";
import type { CaseListEntry } from "./CaseRecord";

/** One page of a case list; that of the bookings holds slots. */
export type CaseListAnswer<Entry extends CaseListEntry | BookingEntry = CaseListEntry> = {
  cases: Entry[];
  count: number;
  /** With a specialist's worklist comes the first page of the shared inbox. */
  unclaimedCases?: CaseListEntry[];
  unclaimedCount?: number;
};
