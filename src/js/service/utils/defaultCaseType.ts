/*
 * Picks a case type from the support flags of a service: calls and callbacks are weighed first,
 * then mail, and video last.
 */
import type { CaseType } from "../../common/records/figures/ConsultationType";
import type { ServiceRecord } from "../../common/records/services/ServiceRecord";
import type { Holding } from "../../common/utils/store/holding";

type Offers = Holding<
  Pick<ServiceRecord, "supportsRealtimeCalls" | "supportsCall" | "supportsCallBack" | "supportsMail" | "supportsVideo">
>;

/** What a service is asked by most, as far as it offers it. */
export function defaultCaseType(service: Offers | null): CaseType {
  const isCalled = service?.get("supportsRealtimeCalls") || service?.get("supportsCall");
  const isCalledBack = service?.get("supportsCallBack");
  if (isCalled && isCalledBack) return "CALLALL";
  if (isCalled) return "CALL";
  if (isCalledBack) return "CALLBACK";
  if (service?.get("supportsMail")) return "TEXT";
  // CALLALL also comes out for a service that is null or supports none of these, so the caller
  // gets a case type either way.
  return service?.get("supportsVideo") ? "VIDEO" : "CALLALL";
}
