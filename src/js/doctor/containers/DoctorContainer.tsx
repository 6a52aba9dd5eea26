import type { ReactElement } from "react";
import { UIActions } from "../../common/actions/UIActions";
import { UserActions } from "../../common/actions/UserActions";
import { Dialogs } from "../../common/components/Dialogs";
import { InactivityMonitoringGrid } from "../../common/components/InactivityMonitoringGrid";
import { Loading } from "../../common/components/Loading";
import { ModernHeaderBanner } from "../../common/components/ModernHeaderBanner";
import { OrganisationSwitcher } from "../../common/components/OrganisationSwitcher";
import { StatusReportBar } from "../../common/components/StatusReportBar";
import type { StoreProps } from "../../common/immutable-store";
import { classNames } from "../../common/utils/styled";
import type { DoctorState } from "../store";

const { CancelBusy, ShowConfirmation, ToggleMenu } = UIActions.Actions;
const { Logout, ShowPersonalSettings, ShowProfile } = UserActions.Actions;

/** The referrer application's frame. */
export function DoctorContainer({ store, dispatch }: StoreProps<DoctorState>): ReactElement {
  const ui = store.get("ui");
  const user = store.get("user");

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
          onToggleMenu={() => dispatch(ToggleMenu())}
          onLogout={askToSignOut}
          onShowProfile={() => dispatch(ShowProfile())}
          onShowPersonalSettings={() => dispatch(ShowPersonalSettings())}
        />
        <StatusReportBar store={store} dispatch={dispatch} />
      </div>
      <div className="content-row" />
      <Dialogs store={store} dispatch={dispatch} />
      <OrganisationSwitcher store={store} dispatch={dispatch} />
      <Loading
        show={ui.get("busy")}
        cancellable={ui.get("cancellable")}
        onCancel={() => dispatch(CancelBusy())}
        dispatch={dispatch}
      />
    </InactivityMonitoringGrid>
  );
}

/** A working connection is worth a mark only while somebody is being called. */
function connectionShown(store: StoreProps<DoctorState>["store"]): boolean | undefined {
  if (!store.getIn(["ui", "connected"])) return false;
  const call = store.getIn(["livecall", "call"]);
  const isLive = call && call.get("type") !== "TEXT" && call.get("status") !== "COMPLETED";
  return isLive ? true : undefined;
}
