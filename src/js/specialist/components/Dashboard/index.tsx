import { Tabs } from "antd";
import { type ReactElement, useState } from "react";
import { DrawerButton } from "../../../common/components/DrawerButton";
import type { StoreProps } from "../../../common/immutable-store";
import { trackEvent } from "../../../common/mixpanel";
import { isPhone } from "../../../common/utils/device";
import { SpecialistDashboardActions } from "../../actions/SpecialistDashboardActions";
import type { SpecialistState } from "../../store";
import { Bookings } from "./Bookings";
import classes from "./Dashboard.module.css";
import { HistoricalCases } from "./HistoricalCases";
import { HomeView } from "./HomeView";
import {
  CasesByHours,
  CompletedCases,
  HeadlineStatistics,
  ProfileCompletenessPanel,
  Referrals,
  RotaPanel,
} from "./places";
import { RecentlyCompletedCases } from "./RecentlyCompletedCases";

const { FetchDashboardReferrals, FetchSpecialistAllData } = SpecialistDashboardActions.Actions;

type Tab = "Home" | "Statistics";

/** The specialist's home screen: what waits, and what was done lately. */
export function Dashboard(props: StoreProps<SpecialistState>): ReactElement {
  const { store, dispatch } = props;
  const [tab, setTab] = useState<Tab>("Home");
  const shownTab = isPhone() ? "Home" : tab;

  const showTab = (key: string): void => {
    setTab(key as Tab);
    if (key === "Statistics") dispatch(FetchDashboardReferrals());
    else dispatch(FetchSpecialistAllData());
    trackEvent(`SP - Click tab ${key}`);
  };

  return (
    <>
      <h1 className="visually-hidden">Home Page</h1>
      <HeadlineStatistics />
      {!store.get("ui").get("maximisedModal") && (
        <div className={classes.columns}>
          <Tabs
            type="card"
            className={classes.tabs}
            activeKey={shownTab}
            onChange={showTab}
            destroyOnHidden
            items={[
              { key: "Home", label: "Home", children: <HomeView {...props} /> },
              { key: "Statistics", label: "Statistics", children: <StatisticsView {...props} /> },
            ]}
          />
          <SideColumn {...props} />
        </div>
      )}
      <DrawerButton {...props} autoShow transportDisabled dictationDisabled />
    </>
  );
}

function StatisticsView({ store }: StoreProps<SpecialistState>): ReactElement | null {
  if (store.get("livecall").get("callback")) return null;
  return (
    <>
      <CompletedCases />
      <CasesByHours />
      <Referrals />
    </>
  );
}

function SideColumn({ store, dispatch }: StoreProps<SpecialistState>): ReactElement {
  const dashboard = store.get("dashboard");
  const user = store.get("user");
  return (
    <div>
      {!isPhone() && <ProfileCompletenessPanel />}
      {!isPhone() && dashboard.get("canManageRoster") && <RotaPanel />}
      <Bookings data={dashboard.get("bookings")} filter={dashboard.get("filter")} user={user} dispatch={dispatch} />
      <HistoricalCases data={dashboard.get("historicalCases")} user={user} dispatch={dispatch} />
      <RecentlyCompletedCases data={dashboard.get("recentCompletedCases")} user={user} dispatch={dispatch} />
    </div>
  );
}
