import { type ReactElement, useCallback, useRef } from "react";
import { UIActions } from "../../common/actions/UIActions";
import { ErrorBoundary } from "../../common/components/ErrorBoundary";
import { InactivityMonitoringGrid } from "../../common/components/InactivityMonitoringGrid";
import { StatusReportBar } from "../../common/components/StatusReportBar";
import type { StoreProps } from "../../common/immutable-store";
import { connectionShown } from "../../common/utils/connectionShown";
import { classNames } from "../../common/utils/styled";
import type { DoctorState } from "../store";
import { Header } from "./Header";
import { MainPanels } from "./MainPanels";
import { Overlays } from "./Overlays";
import { SidebarColumn } from "./SidebarColumn";
import { TrainingModeRow } from "./TrainingModeRow";

/** The referrer application's one screen: header, sidebar, the open work area and every dialog. */
export function DoctorContainer({ store, dispatch }: StoreProps<DoctorState>): ReactElement {
  const searchBox = useRef<{ _clearSearchBox: () => void }>(null);
  const clearSearch = useCallback(() => searchBox.current?._clearSearchBox(), []);
  const props = { store, dispatch };
  const ui = store.get("ui");
  const user = store.get("user");
  const isSidebarOffered = !ui.get("hideAssistantSideBar");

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
        <Header
          user={user}
          dispatch={dispatch}
          connected={connectionShown(ui, store.get("livecall").get("call"))}
          hideAssistantSideBar={ui.get("hideAssistantSideBar")}
          disableNavigation={ui.get("disableNavigation")}
          isMenuShown={ui.get("showMenu")}
          shownView={ui.get("view")}
          isHome={window.location.hash.startsWith("#/live")}
          isCalling={Boolean(store.get("voip").get("connected"))}
        />
        <StatusReportBar {...props} />
      </div>
      {user.get("trainingMode") && <TrainingModeRow dispatch={dispatch} />}
      <div className="content-row">
        {isSidebarOffered && (
          <div className={classNames("sidebar-col", !ui.get("initSideBarAni") && "noAni")}>
            <ErrorBoundary source={store}>
              <SidebarColumn
                user={user}
                messagePeriod={store.get("messageList").get("period")}
                livecall={store.get("livecall")}
                stats={store.get("stats")}
                disabled={ui.get("disableNavigation")}
                dispatch={dispatch}
                clearSearch={clearSearch}
              />
            </ErrorBoundary>
          </div>
        )}
        <main className="content-col">
          <div className="content">
            <ErrorBoundary source={store}>
              <MainPanels {...props} searchBox={searchBox} />
            </ErrorBoundary>
          </div>
        </main>
        {isSidebarOffered && (
          <button
            type="button"
            className="sidebarToggleBtn"
            aria-label={ui.get("showSidebar") ? "Hide the sidebar" : "Show the sidebar"}
            onClick={() => dispatch(UIActions.Actions.ToggleSidebar())}
          >
            <i className={`fa fa-chevron-${ui.get("showSidebar") ? "left" : "right"}`} aria-hidden="true" />
          </button>
        )}
      </div>
      <Overlays {...props} />
    </InactivityMonitoringGrid>
  );
}
