import type { BookingEntry } from "../../../common/records/calls/BookingEntry";
import type { CaseListAnswer } from "../../../common/records/cases/CaseListAnswer";
import type { CaseListEntry } from "../../../common/records/cases/CaseRecord";
import type { CaseFilter } from "../../../common/reducers/messageList";
import type { AppId } from "../../../common/reducers/ui";
import { http } from "../../../common/utils/server/http";

type Filter = Pick<CaseFilter, "global" | "type"> & { training?: boolean | null; appId?: AppId };

type Answer = CaseListAnswer<CaseListEntry | BookingEntry>;

/**
 * One page of a period's cases, and all of the bookings: a day's may lie on any page. A period without a flag of its own
 * gives the completed cases.
 */
export async function fetchMessages(period: string, offset: number, max: number, filter: Filter): Promise<Answer> {
  const fetchPage = (first: number, size: number): Promise<Answer> =>
    http.get("/consultation", {
      offset: first,
      max: size,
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

  const page = await fetchPage(offset, max);
  const missing = page.count - offset - max;
  if (period !== "bookings" || missing <= 0) return page;
  const rest = await fetchPage(offset + max, missing);
  return { ...page, cases: [...page.cases, ...rest.cases] };
}
