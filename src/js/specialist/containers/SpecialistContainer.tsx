/*
 * Connects the store to the page frame. The header gets single values picked from several slices,
 * while the overlays and the open view get the whole store and choose for themselves. Which
 * component fills the work area is looked up in the views table.
 */
import type { ReactElement } from "react";
import { PageFrame } from "../../common/components/frame/PageFrame";
import { ShownView } from "../../common/components/frame/ShownView";
import type { StoreProps } from "../../common/immutable-store";
import { useHash } from "../../common/utils/pages/useHash";
import { connectionShown } from "../../common/utils/server/connectionShown";
import type { SpecialistState } from "../store";
import { Header } from "./Header";
import { Overlays } from "./Overlays";
import { views } from "./views";

/** The specialist application's one screen: header, the open work area and every dialog. */
export function SpecialistContainer({ store, dispatch }: StoreProps<SpecialistState>): ReactElement {
  // The address comes from a hook, not from the store, and goes to the header beside the view
  // name, because a section can be marked active by either.
  const address = useHash();
  const props = { store, dispatch };
  const ui = store.get("ui");
  const livecall = store.get("livecall");
  return (
    <PageFrame
      {...props}
      header={
        <Header
          user={store.get("user")}
          dispatch={dispatch}
          connected={connectionShown(ui, livecall.get("call"))}
          view={ui.get("view")}
          address={address}
          isCaseOpened={Boolean(livecall.get("openedCall"))}
          isCalling={Boolean(store.get("voip").get("connected"))}
          invitation={ui.get("invitation")}
        />
      }
      overlays={<Overlays {...props} />}
    >
      <ShownView views={views} {...props} />
    </PageFrame>
  );
}
