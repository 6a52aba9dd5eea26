/*
 * Shows the bookings of a period twice, as a chart and as rows with shares. Both are built from
 * the one BOOKINGS table, so that names, counts and order agree.
 */
import { memo } from "react";
import { DashboardPanel } from "../../../../common/components/DashboardPanel";
import { CategoryChart } from "../../../../common/components/figures/charts";
import type { Holding } from "../../../../common/utils/store/holding";
import { InformationRow, InformationTable } from "../analyticsBlocks";
import { withShare } from "./figures";

/**
 * The type spells out the three count keys that the table below names, so a misspelt key there
 * fails to compile.
 */
type BookingTypePanelProps = {
  /** Beside the number of all bookings. */
  totalLabel: string;
  analytics: Holding<Record<`${"call" | "video" | "text"}BookingCount`, number>>;
};

/**
 * Pairs of the name shown and the key of its count; the order here is the order of the bars and
 * the rows.
 */
const BOOKINGS = [
  ["Call", "callBookingCount"],
  ["Video", "videoBookingCount"],
  ["Live Chat", "textBookingCount"],
] as const;

/**
 * Rounds plainly, so a share of 0.4 reads 0%, unlike percentageLabel, which writes <1%. One
 * booking of each kind gives three times 33%.
 */
const wholePercentage = (percentage: number): string => `${Math.round(percentage)}%`;

/** Bookings by what was booked. */
export const BookingTypePanel = memo(function BookingTypePanel({ totalLabel, analytics }: BookingTypePanelProps) {
  const counts = BOOKINGS.map(([, count]) => analytics.get(count));
  // With no bookings the total is 0, and withShare then leaves out the percentage.
  const total = counts.reduce((sum, count) => sum + count, 0);
  return (
    <DashboardPanel title="Bookings">
      <CategoryChart
        name="Number of bookings"
        hasTable
        categories={BOOKINGS.map(([name]) => name)}
        series={[{ name: "Number of bookings", colour: "var(--blue)", values: counts }]}
      />
      <InformationTable>
        <tbody>
          <InformationRow heading={totalLabel}>{total}</InformationRow>
          {BOOKINGS.map(([name, count]) => (
            <InformationRow key={name} heading={`${name} Bookings`}>
              {withShare(analytics.get(count), total, wholePercentage)}
            </InformationRow>
          ))}
        </tbody>
      </InformationTable>
    </DashboardPanel>
  );
});
