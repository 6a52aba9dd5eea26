/*
 * Puts a service's heading and report filter around a set of tabs with its figures. The filter
 * sits outside the tabs and its choices go through the store, so a choice of people or period
 * carries over from one tab to the next. The open tab is in the store as well. Three of the tabs
 * wrap their content in `ReportedFigures` with the action that fetches it, and draw the figures
 * only once the store has them; the other two receive the store and look after themselves.
 */
import type { List } from "immutable";
import type { ReactElement } from "react";
import { FilteredReports } from "../../../common/components/figures/FilteredReports";
import { ReportedFigures } from "../../../common/components/figures/ReportedFigures";
import { ServiceHeadingRow } from "../../../common/components/frame/ServiceHeadingRow";
import type { StoreProps } from "../../../common/immutable-store";
import { trackEvent } from "../../../common/mixpanel";
import type { AnalyticsTab } from "../../../common/reducers/analytics";
import type { Holding } from "../../../common/utils/store/holding";
import { auditPeriods } from "../../../common/utils/times/periods";
import { ServiceActions } from "../../actions/ServiceActions";
import { ReportFilter } from "../../components/ReportFilter";
import type { ListedPerson } from "../../components/ReportFilter/people";
import type { ServicePageState } from "../../store";
import { peopleOf } from "../../utils/peopleOf";
import { ServiceCaseStatistics } from "../ServiceCaseStatistics";
import { ServiceFlowStatistics } from "../ServiceFlowStatistics";
import { ServiceReferrerStatistics } from "../ServiceReferrerStatistics";
import { StyledTabs } from "./analyticsBlocks";
import { CasesTable } from "./cases";
import { StatisticPanels } from "./panels";

const { FetchServiceAnalytics, FetchServiceFlowStatistics, FetchServiceReferrerStatistics, SelectAnalyticsTab } =
  ServiceActions.Actions;

type Props = StoreProps<ServicePageState>;
/**
 * The specialist flag is optional here, and a person without it is left out of the filter below.
 */
type People = List<ListedPerson & Holding<{ isSpecialist?: boolean }>>;

/** The figures of a service. */
export function ServiceAnalytics({ store, dispatch }: Props): ReactElement | null {
  // The slice itself is also passed to the filter as `chosen`, so the filter shows what the store
  // holds and not a copy.
  const service = store.get("service");
  const selected = service.get("selected");
  if (!selected) return null;
  // People recorded for the report take precedence, and the service's own people stand in until
  // there are some. An empty list is not null, so it is used as it is and leads to the `nobody`
  // text.
  const people: People = service.get("reportedPeople") ?? peopleOf(selected);
  return (
    <FilteredReports
      heading={<ServiceHeadingRow service={selected} user={store.get("user")} dispatch={dispatch} />}
      filter={
        <ReportFilter
          periods={auditPeriods}
          chosen={service}
          roles={selected.get("roles")}
          people={people.filter((person) => person.get("isSpecialist"))}
          nobody="There are no specialists with the selected roles"
          actions={ServiceActions.Actions}
          dispatch={dispatch}
        />
      }
    >
      <Reports store={store} dispatch={dispatch} />
    </FilteredReports>
  );
}

/**
 * Reads the store for itself and so has to check for a selected service again, since two of its
 * panels need one.
 */
function Reports(props: Props): ReactElement | null {
  const { store, dispatch } = props;
  const service = store.get("service");
  const selected = service.get("selected");
  if (!selected) return null;
  // The flow figures lie one level deeper than the other two, under "data". Each of the three may
  // be missing, and its panel then has no figures to draw.
  const [analytics, flow, referrals] = [
    service.get("analytics"),
    service.get("flowStatistics").get("data"),
    service.get("referrerStatistics"),
  ];
  // Records the click and then selects the tab through the store. The strip follows
  // `analyticsTab`, so without the dispatch it would stay on the old tab.
  function choose(tab: string): void {
    trackEvent(`ServiceAnalytics Tab Click ${tab}`);
    // The strip reports plain strings. The cast holds because they can only be the keys listed
    // below, so a new tab's key must be added to `AnalyticsTab` too.
    dispatch(SelectAnalyticsTab(tab as AnalyticsTab));
  }
  // Analytics and Flow are unmounted when their tab is hidden and start afresh when it is shown
  // again. The others stay mounted once opened, so local state inside them outlasts a change of
  // tab. The `name` given to `ReportedFigures` is the store key of the figures it wraps, and it
  // has to match the `fetch` action beside it.
  return (
    <StyledTabs
      animated={false}
      activeKey={service.get("analyticsTab")}
      onChange={choose}
      items={[
        {
          key: "statistics",
          label: "Analytics",
          destroyOnHidden: true,
          children: (
            <ReportedFigures {...props} name="analytics" fetch={FetchServiceAnalytics}>
              {analytics && <StatisticPanels analytics={analytics} service={selected} />}
            </ReportedFigures>
          ),
        },
        {
          key: "cases",
          label: "Case status",
          children: <ServiceCaseStatistics store={store} dispatch={dispatch} />,
        },
        { key: "data", label: "Data", children: <CasesTable store={store} dispatch={dispatch} /> },
        {
          key: "flow",
          label: "Flow",
          destroyOnHidden: true,
          children: (
            <ReportedFigures {...props} name="flowStatistics" fetch={FetchServiceFlowStatistics}>
              {flow && <ServiceFlowStatistics data={flow} />}
            </ReportedFigures>
          ),
        },
        {
          key: "referrer",
          label: "Referrals",
          children: (
            <ReportedFigures {...props} name="referrerStatistics" fetch={FetchServiceReferrerStatistics}>
              {referrals && <ServiceReferrerStatistics data={referrals} service={selected} />}
            </ReportedFigures>
          ),
        },
      ]}
    />
  );
}
