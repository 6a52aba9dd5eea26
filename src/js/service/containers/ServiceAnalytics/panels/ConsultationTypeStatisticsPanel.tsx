/*
 * Sums up a service's cases in one table: the rows by type from CaseRows, then the score, the
 * incomplete cases and the calls that did not connect. The types passed in limit the counts by
 * type and the base of the last share, but not the number of incomplete cases.
 */
import { memo } from "react";
import { DashboardPanel } from "../../../../common/components/DashboardPanel";
import type { ServiceAnalyticsResult } from "../../../../common/records/figures/AnalyticsResult";
import type { Persistent } from "../../../../common/utils/store/persistent";
import { InformationRow, InformationTable } from "../analyticsBlocks";
import type { ConsultationType } from "../caseTypes";
import { percentageLabel } from "../percentageLabel";
import { CaseRows } from "./CaseRows";
import { totalOf, withShare } from "./figures";

type ConsultationTypeStatisticsPanelProps = {
  types: readonly ConsultationType[];
  analytics: Persistent<ServiceAnalyticsResult>;
};

/** What came of a service's cases, in numbers. */
export const ConsultationTypeStatisticsPanel = memo(function ConsultationTypeStatisticsPanel({
  types,
  analytics,
}: ConsultationTypeStatisticsPanelProps) {
  // May be missing, in which case a dash is shown. As a share of 5, a rating of 4.25 reads 4.25
  // (85%).
  const rating = analytics.get("averageRating");
  // These calls are not among the counted cases, so they are added to the base of their share: 3
  // beside 297 cases are 3 of 300, or 1%.
  const notConnected = analytics.get("callNotConnectedCount");
  // Added up from the specialists' own numbers; an empty list gives 0.
  const incomplete = analytics
    .get("incompleteCasesBySpecialists")
    .reduce((total, specialist) => total + specialist.get("incomplete"), 0);
  return (
    <DashboardPanel title="Cases summary" collapsible>
      <InformationTable>
        <tbody>
          <CaseRows totalLabel="Total assigned/connected cases" types={types} analytics={analytics} />
          <InformationRow heading="Average score">
            {typeof rating === "number" ? `${rating.toFixed(2)} (${percentageLabel((rating / 5) * 100)})` : "-"}
          </InformationRow>
          <InformationRow
            heading={
              <>
                Total incomplete cases
                <br />
                <small>found at the end of the reporting period</small>
              </>
            }
          >
            {incomplete}
          </InformationRow>
          <InformationRow heading="Total calls not connected">
            {notConnected > 0 ? withShare(notConnected, notConnected + totalOf(analytics, types), percentageLabel) : 0}
          </InformationRow>
        </tbody>
      </InformationTable>
    </DashboardPanel>
  );
});
