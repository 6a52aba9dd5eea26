/*
 * Builds the page out of a frame, a header, the overlays and the view that is open. It keeps no
 * state: everything is read from the store and handed down, and store and dispatch go on to the
 * overlays and the view.
 */
import type { ReactElement } from "react";
import { PageFrame } from "../../common/components/frame/PageFrame";
import { OrganisationView } from "../../common/components/people/OrganisationView";
import type { StoreProps } from "../../common/immutable-store";
import { connectionShown } from "../../common/utils/server/connectionShown";
import { BootstrapActions } from "../actions/BootstrapActions";
import type { ServicePageState } from "../store";
import { maySee } from "../utils/serviceViews";
import { Header } from "./Header";
import { Overlays } from "./Overlays";
import { views } from "./views";

/** The service manager's one screen: header, the open view and every dialog. */
export function ServiceContainer({ store, dispatch }: StoreProps<ServicePageState>): ReactElement {
  // Spread into the frame, the overlays and the view, so that all three work on the same store.
  const props = { store, dispatch };
  const [ui, user] = [store.get("ui"), store.get("user")];
  // The record of the service, while the id given to OrganisationView comes from the user; the two
  // are passed separately.
  const service = store.get("service").get("selected");
  return (
    <PageFrame
      {...props}
      header={
        <Header
          user={user}
          service={service}
          view={ui.get("view")}
          connected={connectionShown(ui, null)}
          dispatch={dispatch}
        />
      }
      overlays={<Overlays {...props} />}
    >
      <OrganisationView
        {...props}
        views={views}
        what="service"
        id={user.get("currentManagingServiceId")}
        organisation={service}
        maySee={maySee}
        onRetry={() => dispatch(BootstrapActions.Actions.CatchUp())}
      />
    </PageFrame>
  );
}
