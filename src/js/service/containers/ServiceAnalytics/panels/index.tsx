/*
 * Lays out the statistics of one service. The analytics supply the numbers, while the service's
 * settings decide which types and which booking panel appear. The list of offered types is worked
 * out once and shared by the chart, the summary and the comparison of completed and incomplete
 * cases, so that they speak of the same types. Lists of people are narrowed here, because
 * PeoplePanel shows whoever it is given.
 */
import { memo } from "react";
import { DashboardPanel } from "../../../../common/components/DashboardPanel";
import { PanelPair } from "../../../../common/components/frame/PanelPair";
import type { ServiceAnalyticsResult } from "../../../../common/records/figures/AnalyticsResult";
import type { ServiceRecord } from "../../../../common/records/services/ServiceRecord";
import type { Persistent } from "../../../../common/utils/store/persistent";
import { AverageWaitAndRatingPanel } from "../../AverageWaitAndRatingPanel";
import { CasesByHourChart } from "../../ServiceReferrerStatistics";
import { supportedTypes } from "../supportedTypes";
import { BookingTypePanel } from "./BookingTypePanel";
import { CaseStatisticsPanel, COMPLETED_TYPES } from "./CaseStatisticsPanel";
import { ConsultationTypePanel } from "./ConsultationTypePanel";
import { ConsultationTypeStatisticsPanel } from "./ConsultationTypeStatisticsPanel";
import { CumulativeCasesPanel } from "./CumulativeCasesPanel";
import { PeoplePanel } from "./PeoplePanel";

/**
 * Both are compared by identity in memo, so the panels render again when either is replaced by a
 * new object.
 */
type StatisticPanelsProps = {
  analytics: Persistent<ServiceAnalyticsResult>;
  service: Persistent<ServiceRecord>;
};

/**
 * Shown in the two panels that stay in place even when they have nobody to list.
 */
const NOBODY = "Please select a role or some specialists";

/** A service's cases in a period, and who dealt with them. */
export const StatisticPanels = memo(function StatisticPanels({ analytics, service }: StatisticPanelsProps) {
  const supports = supportedTypes(service);
  // Cases of a type that the service does not offer vanish from the panels that take these types,
  // even if the analytics count some. The order of COMPLETED_TYPES is kept.
  const types = COMPLETED_TYPES.filter((type) => supports[type]);
  // Drops people with nothing left to do, so the panel below appears only if somebody remains. The
  // summary adds up the unfiltered list, which gives the same total, as those dropped have no
  // incomplete cases.
  const incomplete = analytics.get("incompleteCasesBySpecialists").filter((person) => person.get("incomplete") > 0);
  const notConnected = analytics
    .get("notConnectedCasesBySpecialists")
    .filter((person) => person.get("notConnected") > 0);
  // The analytics object goes to the panels as it is. ConsultationTypePanel ties the user's choice
  // to its identity, so a copy made on each render would undo that choice. The booking panel needs
  // one of the three booking settings, whatever the booking counts are.
  return (
    <>
      <PanelPair>
        <ConsultationTypePanel
          title="Cases"
          collapsible
          label="Total no. of consultations assigned to selected specialist(s)"
          types={types}
          analytics={analytics}
        />
        <div>
          <ConsultationTypeStatisticsPanel types={types} analytics={analytics} />
          {incomplete.size > 0 && (
            <PeoplePanel
              title="Incomplete cases"
              people={incomplete}
              figure="incomplete"
              label="Incomplete cases"
              defaultCollapsed
            />
          )}
          {notConnected.size > 0 && (
            <PeoplePanel
              title="Call not connected"
              people={notConnected}
              figure="notConnected"
              label="Calls not connected"
              defaultCollapsed
            />
          )}
        </div>
      </PanelPair>
      <DashboardPanel title="Volume of cases received during working hours" collapsible>
        <CasesByHourChart data={analytics.get("casesByHours")} service={service} />
      </DashboardPanel>
      <CumulativeCasesPanel days={analytics.get("caseStatistics")} />
      <PanelPair>
        <PeoplePanel
          title="Completed cases"
          people={analytics.get("casesBySpecialists")}
          figure="completed"
          label="Completed cases"
          emptyLabel={NOBODY}
        />
        <PeoplePanel
          title="Hours worked on call"
          people={analytics.get("rotaBySpecialists")}
          figure="hours"
          label="Number of on-call hours"
          emptyLabel={NOBODY}
        />
      </PanelPair>
      <AverageWaitAndRatingPanel analytics={analytics} />
      <PanelPair>
        <CaseStatisticsPanel types={types} analytics={analytics} />
        {(supports.callBooking || supports.videoBooking || supports.textBooking) && (
          <BookingTypePanel totalLabel="Total no. of bookings made during reporting period" analytics={analytics} />
        )}
      </PanelPair>
    </>
  );
});
