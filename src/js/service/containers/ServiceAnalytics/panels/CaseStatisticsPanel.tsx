/*
 * Draws two bars for each type, completed and incomplete cases. The caller narrows COMPLETED_TYPES
 * to what a service offers and passes the result in; the keys of the counts are then composed from
 * the names of the types.
 */
import { memo } from "react";
import { DashboardPanel } from "../../../../common/components/DashboardPanel";
import { CategoryChart } from "../../../../common/components/figures/charts";
import type { CaseFigures } from "../../../../common/records/figures/AnalyticsResult";
import type { Holding } from "../../../../common/utils/store/holding";
import { TYPE_LABELS } from "../caseTypes";

/** The types whose cases are completed by a specialist. */
export const COMPLETED_TYPES = ["call", "callback", "text", "video"] as const;

/**
 * Derived from the list, so a type added there also demands its two counts in the analytics below.
 */
type CompletedType = (typeof COMPLETED_TYPES)[number];

type CaseStatisticsPanelProps = {
  types: readonly CompletedType[];
  /**
   * For call the keys are callConsultationCompletedCount and callConsultationIncompletedCount. The
   * odd spelling is part of the key and has to match the record.
   */
  analytics: Holding<Pick<CaseFigures, `${CompletedType}Consultation${"Completed" | "Incompleted"}Count`>>;
};

/** For each type, what was done in the period beside what was left at its end. */
export const CaseStatisticsPanel = memo(function CaseStatisticsPanel({ types, analytics }: CaseStatisticsPanelProps) {
  // The categories and both series map over the same types, because a value belongs to its
  // category by position.
  return (
    <DashboardPanel title="Completed vs incomplete cases" collapsible>
      <CategoryChart
        name="Completed and incomplete cases by type"
        categories={types.map((type) => TYPE_LABELS[type])}
        series={[
          {
            name: "Cases completed during the reporting period",
            colour: "var(--blue)",
            values: types.map((type) => analytics.get(`${type}ConsultationCompletedCount`)),
          },
          {
            name: "Incomplete cases found at the end of the reporting period",
            colour: "var(--accent)",
            values: types.map((type) => analytics.get(`${type}ConsultationIncompletedCount`)),
          },
        ]}
      />
    </DashboardPanel>
  );
});
