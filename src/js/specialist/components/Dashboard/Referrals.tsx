/*
 * Draws a map of the referrals, with two independent choices in the title: whose cases are
 * counted, and which of two maps is shown. Both choices live in this component and trigger no
 * request; they pick among figures already in the props. ReferralFigures stands in with the load
 * state while the picked figures are missing.
 */
import { memo, useState } from "react";
import { TitleChoice } from "../../../common/components/controls/TitleChoice";
import { DashboardPanel } from "../../../common/components/DashboardPanel";
import { laterPanel } from "../../../common/components/lists/laterPanel";
import {
  REFERRER_MAPS,
  type ReferrerMapType,
} from "../../../service/containers/ServiceReferrerStatistics/referrerMaps";
import { ReferralFigures, type ReferralPanelProps, WHOSE, type Whose } from "./ReferralFigures";

/**
 * The map's module is imported dynamically, which keeps it out of the code loaded with this panel.
 */
const ReferrerMap = laterPanel(
  async () => (await import("../../../service/containers/ServiceReferrerStatistics/ReferrerMap")).ReferrerMap,
  { ahead: false },
);
const PatientMap = laterPanel(
  async () => (await import("../../../service/containers/ServiceReferrerStatistics/PatientMap")).PatientMap,
  { ahead: false },
);

/** Where cases come from. */
export const Referrals = memo(function Referrals({ service, load, dispatch, ...figures }: ReferralPanelProps) {
  const [type, setType] = useState<Whose>("Personal");
  const [mapType, setMapType] = useState<ReferrerMapType>("practice");
  const ShownMap = mapType === "practice" ? ReferrerMap : PatientMap;
  // The name is put together from the choice: "All" reads referralsAll. The key on the map below
  // remounts it when this choice changes, so no state of the former map carries over.
  const shown = figures[`referrals${type}`];
  return (
    <DashboardPanel
      title="Referrals"
      collapsible
      titleButtons={
        <>
          <TitleChoice options={WHOSE} chosen={type} onChoose={setType} />
          {" | "}
          <TitleChoice options={REFERRER_MAPS} chosen={mapType} onChoose={setMapType} />
        </>
      }
    >
      <ReferralFigures load={load} dispatch={dispatch}>
        {shown && <ShownMap key={type} analytics={shown} service={service} />}
      </ReferralFigures>
    </DashboardPanel>
  );
});
