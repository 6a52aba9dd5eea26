import type { ReactElement } from "react";
import { Loaded } from "../../common/components/Loaded";
import { PageFrame } from "../../common/components/PageFrame";
import { ShownView } from "../../common/components/ShownView";
import type { StoreProps } from "../../common/immutable-store";
import { loadOf } from "../../common/reducers/loads";
import { connectionShown } from "../../common/utils/connectionShown";
import { BootstrapActions } from "../actions/BootstrapActions";
import type { ServicePageState } from "../store";
import { maySee } from "../utils/serviceViews";
import { Header } from "./Header";
import { Overlays } from "./Overlays";
import { views } from "./views";

/** The service manager's one screen: header, the open view and every dialog. */
export function ServiceContainer({ store, dispatch }: StoreProps<ServicePageState>): ReactElement {
  const props = { store, dispatch };
  const ui = store.get("ui");
  return (
    <PageFrame
      {...props}
      header={
        <Header
          user={store.get("user")}
          service={store.get("service").get("selected")}
          view={ui.get("view")}
          connected={connectionShown(ui, null)}
          dispatch={dispatch}
        />
      }
      overlays={<Overlays {...props} />}
    >
      <ServiceContainerContent {...props} />
    </PageFrame>
  );
}

/** The open view, for whom the service allows it. */
function ServiceContainerContent(props: StoreProps<ServicePageState>): ReactElement | null {
  const { store, dispatch } = props;
  const service = store.get("service").get("selected");
  const view = store.get("ui").get("view");
  if (!service) {
    // Without a service there is nothing to wait for: its user is asked to choose one.
    if (!store.get("user").get("currentManagingServiceId")) return null;
    // With what the view shows beside it, which has not been asked for either.
    const retry = (): unknown => dispatch(BootstrapActions.Actions.CatchUp());
    return <Loaded load={loadOf(store, "service")} what="service" onRetry={retry} />;
  }
  return view && maySee(service, view) ? <ShownView views={views} {...props} /> : null;
}
