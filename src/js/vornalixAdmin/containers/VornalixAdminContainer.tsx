/*
 * Lays out the whole administration page: the account header, the overlays, the heading and the
 * tabs, all within one common frame. It keeps no state of its own and hands the store and dispatch
 * on to the frame, the overlays and the tabs.
 */
import type { ReactElement } from "react";
import { AccountHeader } from "../../common/components/frame/AccountHeader";
import { PageFrame } from "../../common/components/frame/PageFrame";
import { ScreenHeading } from "../../common/components/frame/ScreenHeading";
import type { StoreProps } from "../../common/immutable-store";
import { connectionShown } from "../../common/utils/server/connectionShown";
import type { AdminPageState } from "../store";
import { AdminTabs } from "./AdminTabs";
import { Overlays } from "./Overlays";
import classes from "./VornalixAdminContainer.module.css";

/** The page of those who look after the system. */
export function VornalixAdminContainer({ store, dispatch }: StoreProps<AdminPageState>): ReactElement {
  // Both slices serve the header alone: `user` goes in as it is, `ui` only by way of
  // `connectionShown`.
  const [ui, user] = [store.get("ui"), store.get("user")];
  return (
    <PageFrame
      store={store}
      dispatch={dispatch}
      header={
        <AccountHeader
          user={user}
          appId="vornalixAdmin"
          connected={connectionShown(ui, null)}
          simpleMode
          dispatch={dispatch}
        />
      }
      overlays={<Overlays store={store} dispatch={dispatch} />}
    >
      <ScreenHeading className={classes.title}>
        <i className="fa fa-users" aria-hidden="true" /> Vornalix Administration
      </ScreenHeading>
      <AdminTabs store={store} dispatch={dispatch} />
    </PageFrame>
  );
}
