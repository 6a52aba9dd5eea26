import type { MapOf } from "immutable";
import { memo, type ReactElement } from "react";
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

type ContainerProps = StoreProps<SpecialistState>;

/** Many actions only mark a step; the store is a new one after each of them, and nothing looks different. */
function haveSameSlices(former: ContainerProps, next: ContainerProps): boolean {
  return (former.store as MapOf<SpecialistState>).every((slice, name) => slice === next.store.get(name));
}

/** The specialist application's one screen: header, the open work area and every dialog. */
export const SpecialistContainer = memo(function SpecialistContainer({
  store,
  dispatch,
}: ContainerProps): ReactElement {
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
}, haveSameSlices);
