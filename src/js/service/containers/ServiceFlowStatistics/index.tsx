/*
 * Shows the outcomes of a service's cases as one cumulative chart and one chart per outcome. Two
 * choices are held here: whose outcomes are shown, and which pathways are compared. The side
 * selects the list of outcomes and, inside the charts, the matching counts of each day; the
 * compared pathways reach only the charts of single outcomes.
 */
import { memo, useMemo, useState } from "react";
import { OptionSelect } from "../../../common/components/controls/OptionSelect";
import { DashboardPanel } from "../../../common/components/DashboardPanel";
import { dayPoints } from "../../../common/components/figures/charts";
import { PanelPair } from "../../../common/components/frame/PanelPair";
import { EmptyListNotice } from "../../../common/components/lists/EmptyListNotice";
import type { OutcomeFlowResult, OutcomeSide } from "../../../common/records/figures/AnalyticsResult";
import type { Id } from "../../../common/records/people/UserRecord";
import type { Persistent } from "../../../common/utils/store/persistent";
import { SEARCHED_BY_LABEL } from "../../../common/utils/texts/searchText";
import { ComparisonButtons } from "../ServiceAnalytics/analyticsBlocks";
import { ChoiceButton, StyledButtonGroup } from "../ServiceAnalytics/StyledButtonGroup";
import { CumulativeOutcomesChart } from "./CumulativeOutcomesChart";
import { OutcomeChart } from "./OutcomeChart";
import classes from "./ServiceFlowStatistics.module.css";

/**
 * The keys are field names of the result: they pick the list of outcomes and the daily counts, and
 * with a "c" appended the cumulative counts. Changing one here therefore breaks the lookups in the
 * charts.
 */
const SIDES: [OutcomeSide, string][] = [
  ["so", "Specialist outcomes"],
  ["ro", "Referrer outcomes"],
];

/** With which outcomes a service's cases ended, day by day. */
export const ServiceFlowStatistics = memo(function ServiceFlowStatistics({
  data,
}: {
  data: Persistent<OutcomeFlowResult>;
}) {
  const [side, setSide] = useState<OutcomeSide>("so");
  // Ids, not names. While it is empty, each outcome's chart has just the line for all pathways;
  // the choice survives a change of side, as the two states are independent.
  const [compared, setCompared] = useState<Id[]>([]);
  // An empty list yields the notice and no outcome panels. The outcome also serves as the React
  // key of its panel, so a name may occur only once per side.
  const outcomes = data.get(side);
  const days = data.get("data");
  // The charts are memoised and compare their props by identity. A fresh array of points at each
  // render would redraw the cumulative chart even when only the compared pathways have changed.
  const points = useMemo(() => dayPoints(days.map((day) => day.get("date"))), [days]);
  const pathways = data.get("pathways");
  return (
    <>
      <div className={classes.choices}>
        <StyledButtonGroup className={classes.sides} aria-label="Outcomes">
          {SIDES.map(([key, label]) => (
            <ChoiceButton key={key} active={side === key} onClick={() => setSide(key)}>
              {label}
            </ChoiceButton>
          ))}
        </StyledButtonGroup>
        {pathways.size > 0 && (
          <ComparisonButtons>
            <label htmlFor="compared-pathways">Compare</label>{" "}
            <OptionSelect
              id="compared-pathways"
              mode="multiple"
              size="small"
              placeholder="pathways"
              showSearch={SEARCHED_BY_LABEL}
              value={compared}
              onChange={setCompared}
              options={pathways
                .sortBy((pathway) => pathway.get("name"))
                .map((pathway) => ({ value: pathway.get("id"), label: pathway.get("name") }))
                .toArray()}
            />
          </ComparisonButtons>
        )}
      </div>
      <DashboardPanel title="Cumulative cases per outcome" collapsible>
        <CumulativeOutcomesChart days={days} points={points} side={side} outcomes={outcomes} />
      </DashboardPanel>
      {outcomes.isEmpty() && <EmptyListNotice glyph="info-circle">No outcomes are defined.</EmptyListNotice>}
      <PanelPair>
        {outcomes.map((outcome) => (
          <DashboardPanel key={outcome} title={outcome}>
            <OutcomeChart
              days={days}
              points={points}
              side={side}
              outcome={outcome}
              pathways={pathways}
              compared={compared}
            />
          </DashboardPanel>
        ))}
      </PanelPair>
    </>
  );
});
