/*
 * Lays out the specialist's start screen: a headline, two tabs and a side column. Everything shown
 * is read from the store here and passed down as plain props, together with the load state that
 * belongs to it. Dashboard itself keeps only the chosen tab, and a change of tab fetches the data
 * for the view it opens. The width of the screen decides which headline appears, whether the
 * second tab can be shown and which side panels are present.
 */
import { type ReactElement, useState } from "react";
import { DrawerButton } from "../../../common/components/DrawerButton";
import { ScreenHeading } from "../../../common/components/frame/ScreenHeading";
import { Tabs } from "../../../common/components/frame/Tabs";
import type { StoreProps } from "../../../common/immutable-store";
import { trackEvent } from "../../../common/mixpanel";
import { loadOf } from "../../../common/reducers/loads";
import { useAimedClicks } from "../../../common/utils/screen/useAimedClicks";
import { useIsPhone, useMediaQuery } from "../../../common/utils/screen/useMediaQuery";
import { SpecialistDashboardActions } from "../../actions/SpecialistDashboardActions";
import type { SpecialistState } from "../../store";
import { HeadlineStatistics } from "../HeadlineStatistics";
import { RosterHeadline } from "../HeadlineStatistics/RosterHeadline";
import { Bookings } from "./Bookings";
import { CasesByHours } from "./CasesByHours";
import { CompletedCases } from "./CompletedCases";
import classes from "./Dashboard.module.css";
import { HistoricalCases } from "./HistoricalCases";
import { HomeView } from "./HomeView";
import { ProfileCompletenessPanel } from "./ProfileCompletenessPanel";
import { RecentlyCompletedCases } from "./RecentlyCompletedCases";
import { Referrals } from "./Referrals";
import { RotaPanel } from "./RotaPanel";

const { FetchDashboardReferrals, FetchSpecialistAllData } = SpecialistDashboardActions.Actions;

type Tab = "Home" | "Statistics";

/** The specialist's home screen: what waits, and what was done lately. */
export function Dashboard(props: StoreProps<SpecialistState>): ReactElement {
  const { store, dispatch } = props;
  const [tab, setTab] = useState<Tab>("Home");
  // A phone gets Home whatever was chosen. The choice is kept, so Statistics returns if the screen
  // widens again.
  const shownTab = useIsPhone() ? "Home" : tab;
  const dashboard = store.get("dashboard");
  const aimedClicks = useAimedClicks();
  const hasRoomForFigures = useMediaQuery("(min-width: 992px)");
  // Both headlines take these, so they agree on who may manage the roster or claim first on call,
  // whichever of them fits the screen.
  const availability = {
    user: store.get("user"),
    canManageRoster: dashboard.get("canManageRoster"),
    canClaimFirstOnCall: dashboard.get("canClaimFirstOnCall"),
    dispatch,
  };

  // Fetches at every change of tab, even if the data are already in the store. The referrals have
  // a request of their own, sent when Statistics is opened and not with the data for Home.
  const showTab = (key: Tab): void => {
    setTab(key);
    if (key === "Statistics") dispatch(FetchDashboardReferrals());
    else dispatch(FetchSpecialistAllData());
    trackEvent(`SP - Click tab ${key}`);
  };

  // An open maximised modal takes the tabs and the side column off the page, not merely out of
  // sight, so state held inside them is lost. The chosen tab survives, as it is kept above them.
  // The headline and the drawer button stay.
  return (
    <>
      <ScreenHeading className="visually-hidden">Home Page</ScreenHeading>
      {hasRoomForFigures ? (
        <HeadlineStatistics
          {...availability}
          data={dashboard.get("headline")}
          load={loadOf(store, "dashboard.additionInfo")}
        />
      ) : (
        <RosterHeadline {...availability} horizontal />
      )}
      {!store.get("ui").get("maximisedModal") && (
        <div {...aimedClicks} className={classes.columns}>
          <Tabs
            type="cards"
            className={classes.tabs}
            shown={shownTab}
            onChange={showTab}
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

function StatisticsView({ store, dispatch }: StoreProps<SpecialistState>): ReactElement | null {
  // With a callback set in the live call state, the whole view is left empty.
  if (store.get("livecall").get("callback")) return null;
  const dashboard = store.get("dashboard");
  // One set of props for both referral panels, so they show the same figures and the same load.
  // The completed cases above them follow the load of the general dashboard data instead, and one
  // may fail without the other.
  const referrals = {
    referralsPersonal: dashboard.get("referralsPersonal"),
    referralsAll: dashboard.get("referralsAll"),
    service: dashboard.get("selectedService"),
    load: loadOf(store, "dashboard.referrals"),
    dispatch,
  };
  return (
    <>
      <CompletedCases
        data={dashboard.get("completedCases")}
        filter={dashboard.get("filter")}
        load={loadOf(store, "dashboard.additionInfo")}
        dispatch={dispatch}
      />
      <CasesByHours {...referrals} />
      <Referrals {...referrals} />
    </>
  );
}

function SideColumn({ store, dispatch }: StoreProps<SpecialistState>): ReactElement {
  const onPhone = useIsPhone();
  const dashboard = store.get("dashboard");
  const user = store.get("user");
  const filter = dashboard.get("filter");
  // Shared by the panels whose data arrive with the general dashboard request: rota, bookings and
  // recently completed cases. HistoricalCases has a load of its own and must not be given this
  // one, or it would report the state of another request.
  const figures = { load: loadOf(store, "dashboard.additionInfo"), dispatch };
  // On a phone the profile and rota panels are left out. On wider screens the rota still needs
  // canManageRoster, while the other three panels do not depend on either condition.
  return (
    <div>
      {!onPhone && <ProfileCompletenessPanel user={user} dispatch={dispatch} />}
      {!onPhone && dashboard.get("canManageRoster") && (
        <RotaPanel data={dashboard.get("rota")} filter={filter} {...figures} />
      )}
      <Bookings data={dashboard.get("bookings")} filter={filter} user={user} {...figures} />
      <HistoricalCases
        data={dashboard.get("historicalCases")}
        load={loadOf(store, "historicalCases")}
        user={user}
        dispatch={dispatch}
      />
      <RecentlyCompletedCases data={dashboard.get("recentCompletedCases")} user={user} {...figures} />
    </div>
  );
}
