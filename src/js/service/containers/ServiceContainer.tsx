import type { ReactElement } from "react";
import { Loaded } from "../../common/components/Loaded";
import { PageFrame } from "../../common/components/PageFrame";
import { ShownView } from "../../common/components/ShownView";
import type { StoreProps } from "../../common/immutable-store";
import { loadOf } from "../../common/reducers/loads";
import { connectionShown } from "../../common/utils/connectionShown";
import { ServiceActions } from "../actions/ServiceActions";
import type { ServicePageState } from "../store";
import { maySee } from "../utils/serviceViews";
import { Header } from "./Header";
import { Overlays } from "./Overlays";
import { views } from "./views";

const { FetchService } = ServiceActions.Actions;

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
    return <Loaded load={loadOf(store, "service")} what="service" onRetry={() => dispatch(FetchService())} />;
  }
  return view && maySee(service, view) ? <ShownView views={views} {...props} /> : null;
}
