import { memo, useState } from "react";
import { DashboardPanel } from "../../../common/components/DashboardPanel";
import { TitleChoice } from "../../../common/components/TitleChoice";
import { later } from "../../../common/utils/later";
import { type ReferralPanelProps, WHOSE, type Whose } from "./CasesByHours";

const ReferrerMap = later(
  async () => (await import("../../../service/containers/ServiceReferrerStatistics/ReferrerMap")).ReferrerMap,
  { ahead: false },
);
const PatientMap = later(
  async () => (await import("../../../service/containers/ServiceReferrerStatistics/PatientMap")).PatientMap,
  { ahead: false },
);

const MAPS = [
  ["practice", "GP Practices"],
  ["patient", "Patients"],
] as const;

/** Where cases come from. */
export const Referrals = memo(function Referrals({ service, ...figures }: ReferralPanelProps) {
  const [type, setType] = useState<Whose>("Personal");
  const [mapType, setMapType] = useState<(typeof MAPS)[number][0]>("practice");
  const ShownMap = mapType === "practice" ? ReferrerMap : PatientMap;
  return (
    <DashboardPanel
      title="Referrals"
      collapsible
      titleButtons={
        <>
          <TitleChoice options={WHOSE} chosen={type} onChoose={setType} />
          {" | "}
          <TitleChoice options={MAPS} chosen={mapType} onChoose={setMapType} />
        </>
      }
    >
      <ShownMap key={type} analytics={figures[`referrals${type}`]} service={service} />
    </DashboardPanel>
  );
});
