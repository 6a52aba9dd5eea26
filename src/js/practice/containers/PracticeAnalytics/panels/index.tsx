/*
 * Lays out the panels for one set of practice figures, taking them from a single analytics record.
 * Consultations come first, as a panel and as a table of rows beside it, then the cases day by
 * day, and last the cases per person and the bookings next to the case statistics. Nothing is
 * fetched or remembered here; the panels are shared with the service's analytics and differ by the
 * titles and types they are given.
 */
import { memo } from "react";
import { DashboardPanel } from "../../../../common/components/DashboardPanel";
import { PanelPair } from "../../../../common/components/frame/PanelPair";
import type { PracticeAnalyticsResult } from "../../../../common/records/figures/AnalyticsResult";
import type { Persistent } from "../../../../common/utils/store/persistent";
import { InformationTable } from "../../../../service/containers/ServiceAnalytics/analyticsBlocks";
import { TYPES } from "../../../../service/containers/ServiceAnalytics/caseTypes";
import { BookingTypePanel } from "../../../../service/containers/ServiceAnalytics/panels/BookingTypePanel";
import { CaseRows } from "../../../../service/containers/ServiceAnalytics/panels/CaseRows";
import {
  CaseStatisticsPanel,
  COMPLETED_TYPES,
} from "../../../../service/containers/ServiceAnalytics/panels/CaseStatisticsPanel";
import { ConsultationTypePanel } from "../../../../service/containers/ServiceAnalytics/panels/ConsultationTypePanel";
import { CumulativeCasesPanel } from "../../../../service/containers/ServiceAnalytics/panels/CumulativeCasesPanel";
import { PeoplePanel } from "../../../../service/containers/ServiceAnalytics/panels/PeoplePanel";

/** What a practice's clinicians asked for in a period. */
export const StatisticPanels = memo(function StatisticPanels({
  analytics,
}: {
  /**
   * The memo compares this prop by reference, so the panels are drawn again when the store holds
   * another record, not whenever the parent is drawn. A record rebuilt on each render would defeat
   * that.
   */
  analytics: Persistent<PracticeAnalyticsResult>;
}) {
  // The first two panels get the same list of types, which keeps their breakdowns in step. The
  // rows stand directly in a tbody, so that component has to yield table rows.
  return (
    <>
      <PanelPair>
        <ConsultationTypePanel
          title="Consultations"
          label="Total number of consultations created by selected clinician(s)"
          types={TYPES}
          analytics={analytics}
        />
        <DashboardPanel title="Consultations">
          <InformationTable>
            <tbody>
              <CaseRows totalLabel="Total cases" types={TYPES} analytics={analytics} />
            </tbody>
          </InformationTable>
        </DashboardPanel>
      </PanelPair>
      <CumulativeCasesPanel days={analytics.get("caseStatistics")} />
      <PanelPair>
        <div>
          <PeoplePanel
            title="Created cases"
            people={analytics.get("casesByDoctors")}
            figure="created"
            label="Created cases"
            emptyLabel="Please select a role or some clinicians"
          />
          <BookingTypePanel totalLabel="Bookings" analytics={analytics} />
        </div>
        <CaseStatisticsPanel types={COMPLETED_TYPES} analytics={analytics} />
      </PanelPair>
    </>
  );
});
