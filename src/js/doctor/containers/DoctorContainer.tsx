/*
 * Puts the whole screen together from the store: it reads the parts of the state that the header
 * and sidebar need, and hands the full store to the panels and overlays. The sidebar and the
 * patient search box lie in separate branches, so a ref created here joins them. MainPanels
 * receives the ref and SidebarColumn a function that empties the box through it.
 */
import { type ReactElement, useCallback, useRef } from "react";
import { UIActions } from "../../common/actions/UIActions";
import { ErrorBoundary } from "../../common/components/frame/ErrorBoundary";
import { PageFrame } from "../../common/components/frame/PageFrame";
import type { StoreProps } from "../../common/immutable-store";
import { useHash } from "../../common/utils/pages/useHash";
import { classNames } from "../../common/utils/screen/styled";
import { connectionShown } from "../../common/utils/server/connectionShown";
import type { DoctorState } from "../store";
import { Header } from "./Header";
import { MainPanels } from "./MainPanels";
import { Overlays } from "./Overlays";
import { SidebarColumn } from "./SidebarColumn";
import { TrainingModeRow } from "./TrainingModeRow";

/** The referrer application's one screen: header, sidebar, the open work area and every dialog. */
export function DoctorContainer({ store, dispatch }: StoreProps<DoctorState>): ReactElement {
  // Null while no search box is mounted, in which case clearing does nothing.
  const searchBox = useRef<{ _clearSearchBox: () => void }>(null);
  // Kept the same between draws, so it does not by itself make the sidebar's props differ.
  const clearSearch = useCallback(() => searchBox.current?._clearSearchBox(), []);
  // Follows the address, not the view in the store: any hash that begins with "#/live" counts as
  // home.
  const isHome = useHash().startsWith("#/live");
  const props = { store, dispatch };
  const ui = store.get("ui");
  const user = store.get("user");

  // Two flags govern the sidebar. With hideAssistantSideBar neither the column nor its toggle is
  // drawn, while showSidebar merely changes the frame's class and leaves the column mounted. Until
  // initSideBarAni is set the column carries the class "noAni". The toggle stands outside the
  // column's ErrorBoundary.
  return (
    <PageFrame
      {...props}
      className={ui.get("showSidebar") ? "showSidebar" : "hideSidebar"}
      header={
        <Header
          user={user}
          dispatch={dispatch}
          connected={connectionShown(ui, store.get("livecall").get("call"))}
          hideAssistantSideBar={ui.get("hideAssistantSideBar")}
          disableNavigation={ui.get("disableNavigation")}
          isMenuShown={ui.get("showMenu")}
          shownView={ui.get("view")}
          isHome={isHome}
          isCalling={Boolean(store.get("voip").get("connected"))}
        />
      }
      notice={user.get("trainingMode") && <TrainingModeRow dispatch={dispatch} />}
      sidebar={
        !ui.get("hideAssistantSideBar") && (
          <>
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
            <SidebarToggle
              isShown={ui.get("showSidebar")}
              onToggle={() => dispatch(UIActions.Actions.ToggleSidebar())}
            />
          </>
        )
      }
      overlays={<Overlays {...props} />}
    >
      <MainPanels {...props} searchBox={searchBox} />
    </PageFrame>
  );
}

/**
 * Holds no state: isShown describes the sidebar as it is now, while the label names what a click
 * will do. A shown sidebar gives a left chevron and "Hide the sidebar".
 */
function SidebarToggle({ isShown, onToggle }: { isShown: boolean; onToggle: () => void }): ReactElement {
  return (
    <button
      type="button"
      className="sidebarToggleBtn"
      aria-label={isShown ? "Hide the sidebar" : "Show the sidebar"}
      onClick={onToggle}
    >
      <i className={`fa fa-chevron-${isShown ? "left" : "right"}`} aria-hidden="true" />
    </button>
  );
}
