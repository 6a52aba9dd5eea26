import type { PracticeInboxList } from "../../records/cases/PracticeInbox";
import type { InboxListType } from "../../records/cases/ServiceInbox";
import { anyTime, last30Days, type Period } from "./periods";

type ListName = InboxListType | PracticeInboxList;

/** Where cases wait for a specialist's answer. */
const WAITING: readonly ListName[] = ["shared", "worklist", "awaiting"];

/**
 * What a list of a service's or a practice's inbox shows as long as nobody has chosen other days: whoever has waited
 * longest must not be missing there, and whatever is searched for is found, however old it is.
 */
export const inboxPeriod = (list: ListName, searchKey: string | null | undefined): Period =>
  WAITING.includes(list) || searchKey?.trim() ? anyTime : last30Days;
