import type { ReactElement } from "react";
import { ErrorBoundary } from "../../common/components/ErrorBoundary";
import { InactivityMonitoringGrid } from "../../common/components/InactivityMonitoringGrid";
import { StatusReportBar } from "../../common/components/StatusReportBar";
import type { StoreProps } from "../../common/immutable-store";
import { connectionShown } from "../../common/utils/connectionShown";
import { classNames } from "../../common/utils/styled";
import type { SpecialistState } from "../store";
import { Header } from "./Header";
import { MainPanel } from "./MainPanel";
import { Overlays } from "./Overlays";

/** The specialist application's one screen: header, the open work area and every dialog. */
export function SpecialistContainer({ store, dispatch }: StoreProps<SpecialistState>): ReactElement {
  const props = { store, dispatch };
  const ui = store.get("ui");
  const user = store.get("user");
  const livecall = store.get("livecall");

  return (
    <InactivityMonitoringGrid
      user={user}
      dispatch={dispatch}
      className={classNames("modern", ui.get("showMenu") && "showMenu", ui.get("showDetail") && "showDetail")}
    >
      <div className="header-row">
        <Header
          user={user}
          dispatch={dispatch}
          connected={connectionShown(ui, livecall.get("call"))}
          view={ui.get("view")}
          address={window.location.hash}
          isCaseOpened={Boolean(livecall.get("openedCall"))}
          isCalling={Boolean(store.get("voip").get("connected"))}
          invitation={ui.get("invitation")}
        />
        <StatusReportBar {...props} />
      </div>
      <div className="content-row">
        <main className="content-col">
          <div className="content">
            <ErrorBoundary source={store}>
              <MainPanel {...props} />
            </ErrorBoundary>
          </div>
        </main>
      </div>
      <Overlays {...props} />
    </InactivityMonitoringGrid>
  );
}
