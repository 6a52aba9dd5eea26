/*
 * Draws the specialist's completed cases against those of the whole service, over a period chosen
 * in the title. The choice is kept in the store's filter, while the data carries the period it was
 * counted for. The two differ between a switch and its answer, and Figures then goes by the state
 * of the request instead of showing the old chart as the new one.
 */
import { memo } from "react";
import { TitleChoice } from "../../../common/components/controls/TitleChoice";
import { DashboardPanel } from "../../../common/components/DashboardPanel";
import { trackEvent } from "../../../common/mixpanel";
import { followLink } from "../../../common/utils/pages/history";
import { SpecialistDashboardActions } from "../../actions/SpecialistDashboardActions";
import type { DashboardState } from "../../reducers/dashboard";
import { CompletedCasesChart } from "./CompletedCasesChart";
import { type FigureProps, Figures } from "./Figures";

const { FetchSpecialistAllData, SwitchCompletedCasesPeriod } = SpecialistDashboardActions.Actions;

/**
 * Each entry pairs the value for the store with its label.
 */
const PERIODS = [
  ["ThisWeek", "This week"],
  ["ThisMonth", "This month"],
  ["LastThreeMonths", "Last 3-months"],
  ["LastSixMonths", "Last 6-months"],
  ["LastTwelveMonths", "Last 12-months"],
  ["Beginning", "Since beginning of service"],
] as const;

type CompletedCasesProps = FigureProps & {
  data: DashboardState["completedCases"];
  filter: DashboardState["filter"];
};

/** The specialist's completed cases beside those of the whole service. */
export const CompletedCases = memo(function CompletedCases({ data, filter, load, dispatch }: CompletedCasesProps) {
  // Once loading is over, missing service counts mean there is nothing to compare, and the whole
  // panel goes. While loading or after a failure it stays, so that Figures can show that state.
  const serviceCounts = data.get("serviceCounts");
  if (!serviceCounts && load === "loaded") return null;
  const chosen = filter.get("completedCasesPeriod");
  // Data that names no period is taken to be of the chosen one.
  const period = data.get("period") ?? chosen;

  // The new period is dispatched before the fetch, which does not name it.
  const onSwitchCompletedCasesPeriod = (next: string): void => {
    trackEvent(`SP - Click sub tab ${next}`);
    dispatch(SwitchCompletedCasesPeriod(next));
    dispatch(FetchSpecialistAllData({ additionInfo: {} }));
  };

  return (
    <DashboardPanel
      title="Cumulative completed cases"
      collapsible
      moreAction={() => followLink("/consultations/completed")}
      titleButtons={<TitleChoice options={PERIODS} chosen={chosen} onChoose={onSwitchCompletedCasesPeriod} />}
    >
      <Figures
        load={load}
        dispatch={dispatch}
        what="completed cases"
        areAsked={Boolean(serviceCounts) && period === chosen}
      >
        {serviceCounts && (
          <CompletedCasesChart
            period={period}
            timePeriods={data.get("timePeriods").toArray()}
            counts={data.get("counts").toArray()}
            serviceCounts={serviceCounts.toArray()}
          />
        )}
      </Figures>
    </DashboardPanel>
  );
});
