/*
 * Lays out the figures of one service as panels: cases by hour, a map of referrals, and two bar
 * charts of practices and referrers. The figures arrive together in `data`, from which each chart
 * takes its own part, while the shown map gets the whole record. The only state held here is which
 * map is chosen: the title buttons set it, and the next render picks the component by it.
 */
import { memo, useState } from "react";
import { TitleChoice } from "../../../common/components/controls/TitleChoice";
import { DashboardPanel } from "../../../common/components/DashboardPanel";
import { PanelPair } from "../../../common/components/frame/PanelPair";
import type {
  PracticeCount,
  ReferrerCount,
  ServiceReferrerStatistics as Statistics,
} from "../../../common/records/figures/ReferrerStatistics";
import type { ServiceRecord } from "../../../common/records/services/ServiceRecord";
import { type Persistent, plain } from "../../../common/utils/store/persistent";
import { VerticalBarChart } from "../VerticalBarChart";
import { BarLabel } from "../VerticalBarChart/BarLabel";
import { CasesByHourChart } from "./CasesByHourChart";
import { practiceWithLatLng } from "./groupsByPlace";
import { PatientMap } from "./PatientMap";
import { ReferrerMap } from "./ReferrerMap";
import { REFERRER_MAPS, type ReferrerMapType } from "./referrerMaps";

export { CasesByHourChart, PatientMap, ReferrerMap };

type ServiceReferrerStatisticsProps = { data: Persistent<Statistics> | null; service: Persistent<ServiceRecord> };

/** Where a service's cases come from, and when. */
export const ServiceReferrerStatistics = memo(function ServiceReferrerStatistics(
  props: ServiceReferrerStatisticsProps,
) {
  const { data, service } = props;
  // The hook stands before the return for missing data, since React needs the same hooks in the
  // same order at each render, also at the first one with data.
  const [mapType, setMapType] = useState<ReferrerMapType>("practice");
  if (!data) return null;
  // The two maps are different components, so a switch unmounts one and mounts the other: whatever
  // state a map holds itself is lost.
  const ShownMap = mapType === "practice" ? ReferrerMap : PatientMap;
  const practices = data.get("casesByPractices");
  // One kind of place is enough for the panel. With no patient positions but one practice that has
  // a position, both choices are still offered, so either map must cope with having nothing to
  // mark.
  const hasPlaces = data.get("casesByLatLngs").size > 0 || plain<PracticeCount[]>(practices).some(practiceWithLatLng);
  return (
    <>
      <DashboardPanel title="Volume of cases received during working hours" collapsible>
        <CasesByHourChart data={data.get("casesByHours")} service={service} />
      </DashboardPanel>
      {hasPlaces && (
        <DashboardPanel
          title="Referrals"
          collapsible
          titleButtons={<TitleChoice options={REFERRER_MAPS} chosen={mapType} onChoose={setMapType} />}
        >
          <ShownMap analytics={data} service={service} />
        </DashboardPanel>
      )}
      <PanelPair>
        <DashboardPanel title="GP Practices" collapsible>
          <VerticalBarChart
            data={practices}
            dataProperty="count"
            label="No. of referrals"
            renderItem={practiceLabel}
            emptyLabel="No referrals are found with the current filter."
          />
        </DashboardPanel>
        <DashboardPanel title="Referrers" collapsible>
          <VerticalBarChart
            data={data.get("casesByDoctors")}
            dataProperty="count"
            label="No. of referrals"
            renderItem={referrerLabel}
            emptyLabel="No referral are found with the current filter."
          />
        </DashboardPanel>
      </PanelPair>
    </>
  );
});

/**
 * Both label functions stand outside the component, so the charts get the same function at each
 * render.
 */
const practiceLabel = (entry: Persistent<PracticeCount>) => <BarLabel name={entry.get("practice").get("name")} />;

const referrerLabel = (entry: Persistent<ReferrerCount>) => (
  <BarLabel name={entry.get("doctor").get("fullname")} detail={entry.get("doctor").get("practice")} />
);
