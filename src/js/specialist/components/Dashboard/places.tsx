/*
 * Stands in for the dashboard's charts and maps: the exported components share one function, which
 * ignores its props and renders the same notice.
 */
import type { ReactElement } from "react";
import { EmptyListNotice } from "../../../common/components/EmptyListNotice";
import type { DashboardService, ReferralFigures } from "../../../common/records/DashboardData";
import type { Persistent } from "../../../common/utils/persistent";

type Service = { service?: Persistent<DashboardService> };

/** Where the charts and maps of the analytics will stand. */
export const CasesByHourChart = nothingYet<Service & { data: unknown }>;
export const ReferrerMap = nothingYet<Service & { analytics?: Persistent<ReferralFigures> }>;
export const PatientMap = nothingYet<Service & { analytics?: Persistent<ReferralFigures> }>;

/**
 * Has to stay a function declaration: it is hoisted, so the constants above can use it while the
 * module loads.
 */
function nothingYet<Props>(_props: Props): ReactElement {
  return <EmptyListNotice glyph="info-circle">Not available yet.</EmptyListNotice>;
}
