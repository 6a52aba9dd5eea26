import { type ReactElement, useMemo, useRef } from "react";
import { UIActions } from "../../common/actions/UIActions";
import { UserActions } from "../../common/actions/UserActions";
import { InactivityMonitoringGrid } from "../../common/components/InactivityMonitoringGrid";
import { ModernHeaderBanner } from "../../common/components/ModernHeaderBanner";
import { StatusReportBar } from "../../common/components/StatusReportBar";
import type { StoreProps } from "../../common/immutable-store";
import { isPhoneDevices } from "../../common/utils/device";
import { classNames } from "../../common/utils/styled";
import type { DoctorState } from "../store";
import { MainPanels } from "./MainPanels";
import { Overlays } from "./Overlays";
import { looksAfterPractice, PracticeButtons } from "./PracticeButtons";
import { SidebarColumn } from "./SidebarColumn";
import { sectionsOf } from "./sections";
import { TrainingModeRow } from "./TrainingModeRow";

const { ShowConfirmation, ToggleMenu, ToggleSidebar } = UIActions.Actions;
const { Logout, ShowPersonalSettings, ShowProfile } = UserActions.Actions;

/** The referrer application's one screen: header, sidebar, the open work area and every dialog. */
export function DoctorContainer({ store, dispatch }: StoreProps<DoctorState>): ReactElement {
  const searchBox = useRef<{ _clearSearchBox: () => void }>(null);
  const sections = useMemo(() => sectionsOf(dispatch), [dispatch]);
  const props = { store, dispatch };
  const ui = store.get("ui");
  const user = store.get("user");
  const isSidebarOffered = !ui.get("hideAssistantSideBar");

  const askToSignOut = (): void => {
    dispatch(
      ShowConfirmation({
        message: "Are you sure you want to sign out?",
        callback: (confirmed) => confirmed && dispatch(Logout()),
      }),
    );
  };

  return (
    <InactivityMonitoringGrid
      user={user}
      dispatch={dispatch}
      className={classNames(
        "modern",
        ui.get("showMenu") && "showMenu",
        ui.get("showDetail") && "showDetail",
        ui.get("showSidebar") ? "showSidebar" : "hideSidebar",
      )}
    >
      <div className="header-row">
        <ModernHeaderBanner
          user={user}
          dispatch={dispatch}
          appId={ui.get("appId")}
          connected={connectionShown(store)}
          hideAssistantSideBar={ui.get("hideAssistantSideBar")}
          disableNavigation={ui.get("disableNavigation")}
          buttons={looksAfterPractice(user) && !isPhoneDevices() && <PracticeButtons store={store} />}
          onToggleMenu={() => dispatch(ToggleMenu())}
          onLogout={askToSignOut}
          onShowProfile={() => dispatch(ShowProfile())}
          onShowPersonalSettings={() => dispatch(ShowPersonalSettings())}
        />
        <StatusReportBar {...props} />
      </div>
      {user.get("trainingMode") && <TrainingModeRow dispatch={dispatch} />}
      <div className="content-row">
        {isSidebarOffered && (
          <div className={classNames("sidebar-col", !ui.get("initSideBarAni") && "noAni")}>
            <SidebarColumn {...props} sections={sections} clearSearch={() => searchBox.current?._clearSearchBox()} />
          </div>
        )}
        <main className="content-col">
          <div className="content">
            <MainPanels {...props} sections={sections} searchBox={searchBox} />
          </div>
        </main>
        {isSidebarOffered && (
          <button
            type="button"
            className="sidebarToggleBtn"
            aria-label={ui.get("showSidebar") ? "Hide the sidebar" : "Show the sidebar"}
            onClick={() => dispatch(ToggleSidebar())}
          >
            <i className={`fa fa-chevron-${ui.get("showSidebar") ? "left" : "right"}`} aria-hidden="true" />
          </button>
        )}
      </div>
      <Overlays {...props} />
    </InactivityMonitoringGrid>
  );
}

/** The channel is worth a mark while it is down, and while somebody is being called. */
function connectionShown(store: StoreProps<DoctorState>["store"]): boolean | undefined {
  if (!store.get("ui").get("connected")) return false;
  const call = store.get("livecall").get("call");
  const isCall = call?.get("type") === "CALL" || call?.get("type") === "VIDEO";
  return isCall && call?.get("status") !== "COMPLETED" ? true : undefined;
}
