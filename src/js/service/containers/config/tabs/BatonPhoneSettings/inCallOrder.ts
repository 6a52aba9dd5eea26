import type { List } from "immutable";
import type { BatonPhone } from "../../../../../common/records/services/ServiceRecord";
import type { Persistent } from "../../../../../common/utils/store/persistent";

type Phone = Persistent<BatonPhone>;

const LAST = Number.POSITIVE_INFINITY;

/** The highest priority first, then the oldest. What has no priority, or no id yet, comes last. */
export const inCallOrder = (phones: List<Phone>): List<Phone> =>
  phones.sortBy((phone) => Number(phone.get("id") ?? LAST)).sortBy((phone) => -Number(phone.get("priority") ?? -LAST));
