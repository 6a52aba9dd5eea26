import type { BookingEntry } from "../../../common/records/BookingEntry";
import type { CaseListAnswer } from "../../../common/records/CaseListAnswer";
import type { CaseListEntry } from "../../../common/records/CaseRecord";
import type { CaseFilter } from "../../../common/reducers/messageList";
import type { AppId } from "../../../common/reducers/ui";
import { http } from "../../../common/utils/http";

type Filter = Pick<CaseFilter, "global" | "type"> & { training?: boolean | null; appId?: AppId };

/** One page of a period's cases. A period without a flag of its own gives the completed ones. */
export function fetchMessages(
  period: string,
  offset: number,
  max: number,
  filter: Filter,
): Promise<CaseListAnswer<CaseListEntry | BookingEntry>> {
  return http.get("/consultation", {
    offset,
    max,
    outstanding: period === "outstanding",
    unclaimed: period === "unclaimed",
    drafts: period === "drafts",
    bookings: period === "bookings",
    global: filter.global,
    training: filter.training,
    missingOutcomes: period === "missingOutcomes",
    appId: filter.appId,
    newData: true,
    type: filter.type,
  });
}
