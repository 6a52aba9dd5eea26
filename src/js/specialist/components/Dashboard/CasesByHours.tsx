/*
 * Draws the chart of when cases come in, for one of the groups in WHOSE. The choice is local state
 * and starts no request: it merely picks which of the figures passed as props is drawn.
 */
import { memo, useState } from "react";
import { TitleChoice } from "../../../common/components/controls/TitleChoice";
import { DashboardPanel } from "../../../common/components/DashboardPanel";
import { laterPanel } from "../../../common/components/lists/laterPanel";
import { ReferralFigures, type ReferralPanelProps, WHOSE, type Whose } from "./ReferralFigures";

/**
 * The chart's module is imported dynamically, apart from the panel's own code.
 */
const CasesByHourChart = laterPanel(
  async () => (await import("../../../service/containers/ServiceReferrerStatistics/CasesByHourChart")).CasesByHourChart,
  { ahead: false },
);

/** At what time of day cases come in. */
export const CasesByHours = memo(function CasesByHours({ service, load, dispatch, ...figures }: ReferralPanelProps) {
  const [type, setType] = useState<Whose>("Personal");
  // "Personal" reads the prop referralsPersonal, so each value of Whose needs a prop named that
  // way. Without its figures no chart is drawn.
  const shown = figures[`referrals${type}`];
  return (
    <DashboardPanel
      title="Volume of cases received during working hours"
      collapsible
      titleButtons={<TitleChoice options={WHOSE} chosen={type} onChoose={setType} />}
    >
      <ReferralFigures load={load} dispatch={dispatch}>
        {shown && <CasesByHourChart data={shown.get("casesByHours")} service={service} />}
      </ReferralFigures>
    </DashboardPanel>
  );
});
