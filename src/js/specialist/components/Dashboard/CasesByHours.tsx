import { memo, useState } from "react";
import { DashboardPanel } from "../../../common/components/DashboardPanel";
import { TitleChoice } from "../../../common/components/TitleChoice";
import type { DashboardService } from "../../../common/records/DashboardData";
import { later } from "../../../common/utils/later";
import type { Persistent } from "../../../common/utils/persistent";
import type { DashboardState } from "../../reducers/dashboard";

const CasesByHourChart = later(
  async () => (await import("../../../service/containers/ServiceReferrerStatistics/CasesByHourChart")).CasesByHourChart,
  { ahead: false },
);

/** Whose cases are counted. */
export const WHOSE = [
  ["Personal", "My cases"],
  ["All", "All service cases"],
] as const;

export type Whose = (typeof WHOSE)[number][0];

export type ReferralPanelProps = Pick<DashboardState, "referralsPersonal" | "referralsAll"> & {
  service?: Persistent<DashboardService>;
};

/** At what time of day cases come in. */
export const CasesByHours = memo(function CasesByHours({ service, ...figures }: ReferralPanelProps) {
  const [type, setType] = useState<Whose>("Personal");
  return (
    <DashboardPanel
      title="Volume of cases received during working hours"
      collapsible
      titleButtons={<TitleChoice options={WHOSE} chosen={type} onChoose={setType} />}
    >
      <CasesByHourChart data={figures[`referrals${type}`]?.get("casesByHours")} service={service} />
    </DashboardPanel>
  );
});
