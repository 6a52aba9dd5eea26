/*
 * Shows where a practice's cases go, as a map above two bar charts, one for services and one for
 * specialists. The map panel holds either the services or the patients, according to a choice kept
 * in local state, and is left out when neither has a place to show. The charts do not depend on
 * places, so a service that the map has to skip still gets its bar.
 */
import { memo, useState } from "react";
import { TitleChoice } from "../../../common/components/controls/TitleChoice";
import { DashboardPanel } from "../../../common/components/DashboardPanel";
import { PanelPair } from "../../../common/components/frame/PanelPair";
import type {
  ServiceCount,
  SpecialistCount,
  PracticeReferrerStatistics as Statistics,
} from "../../../common/records/figures/ReferrerStatistics";
import type { PracticeRecord } from "../../../common/records/practices/PracticeRecord";
import { type Persistent, plain } from "../../../common/utils/store/persistent";
import { VerticalBarChart } from "../../../service/containers/VerticalBarChart";
import { BarLabel } from "../../../service/containers/VerticalBarChart/BarLabel";
import { PatientMap } from "./PatientMap";
import { ServiceMap, serviceWithLatLng } from "./ServiceMap";

/**
 * Each pair is a value and its label. `as const` keeps the values literal, so the state below
 * accepts just "service" or "patient", and another entry here widens that type by itself.
 */
const MAPS = [
  ["service", "Services"],
  ["patient", "Patients"],
] as const;

type PracticeReferrerStatisticsProps = { data: Persistent<Statistics> | null; practice: Persistent<PracticeRecord> };

/** Where a practice's cases go to. */
export const PracticeReferrerStatistics = memo(function PracticeReferrerStatistics(
  props: PracticeReferrerStatisticsProps,
) {
  const { data, practice } = props;
  const [mapType, setMapType] = useState<(typeof MAPS)[number][0]>("service");
  // This has to stay below `useState`, since hooks must run in the same order on each render, with
  // or without data.
  if (!data) return null;
  // The two maps are different components, so React unmounts one and mounts the other when the
  // choice changes.
  const ShownMap = mapType === "service" ? ServiceMap : PatientMap;
  const services = data.get("casesByServices");
  // One placed entry of either kind is enough. Without patient positions, services at latitudes
  // 54.9 and null still show the panel; with the null one alone there is no panel, and no choice
  // of map either.
  const hasPlaces = data.get("casesByLatLngs").size > 0 || plain<ServiceCount[]>(services).some(serviceWithLatLng);
  return (
    <>
      {hasPlaces && (
        <DashboardPanel
          title="Referrals"
          collapsible
          titleButtons={<TitleChoice options={MAPS} chosen={mapType} onChoose={setMapType} />}
        >
          <ShownMap analytics={data} practice={practice} />
        </DashboardPanel>
      )}
      <PanelPair>
        <DashboardPanel title="Services" collapsible>
          <VerticalBarChart
            data={services}
            dataProperty="count"
            label="No. of cases"
            renderItem={serviceLabel}
            emptyLabel="No case are found with the current filter."
          />
        </DashboardPanel>
        <DashboardPanel title="Specialists" collapsible>
          <VerticalBarChart
            data={data.get("casesBySpecialists")}
            dataProperty="count"
            label="No. of cases"
            renderItem={specialistLabel}
            emptyLabel="No cases are found with the current filter."
          />
        </DashboardPanel>
      </PanelPair>
    </>
  );
});

/**
 * Being outside the component, the label functions are the same on each render, so they give the
 * charts no changed prop.
 */
const serviceLabel = (entry: Persistent<ServiceCount>) => (
  <BarLabel name={entry.get("service").get("name")} detail={entry.get("service").get("hospital")} />
);

const specialistLabel = (entry: Persistent<SpecialistCount>) => (
  <BarLabel name={entry.get("doctor").get("fullname")} detail={entry.get("doctor").get("service")} />
);
