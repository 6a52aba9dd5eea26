import { ConfigProvider } from "antd";
import type { MapOf } from "immutable";
import { type HTMLAttributes, type ReactElement, useLayoutEffect, useMemo, useState } from "react";
import type { UserState } from "../../reducers/user";
import { later } from "../../utils/pages/later";
import type { Dispatch } from "../../utils/store/buildActions";
import { useIdleLock } from "./useIdleLock";
import { useOffline } from "./useOffline";

// First of all: there is no way to fetch it once it is needed.
const OfflineModal = later(async () => (await import("./OfflineModal")).OfflineModal);
const IdleModal = later(async () => (await import("./IdleModal")).IdleModal);
const NamelessLock = later(async () => (await import("./NamelessLock")).NamelessLock);

type InactivityMonitoringGridProps = HTMLAttributes<HTMLDivElement> & {
  user: MapOf<UserState>;
  dispatch: Dispatch;
};

/** The outermost element of an application: it covers the page when nobody has used it for a while, or somebody else has signed in. */
export function InactivityMonitoringGrid({
  user,
  dispatch,
  children,
  ...layout
}: InactivityMonitoringGridProps): ReactElement {
  const { cover, noteMovement } = useIdleLock();
  const isCovered = cover !== null;
  const [startedCovered] = useState(isCovered);
  // A page that starts is about to learn whose password opens it.
  const hasToWait = startedCovered && !user.get("username");
  const offline = useOffline();
  // Dialogs and notices are drawn outside this element.
  useLayoutEffect(() => {
    document.body.toggleAttribute("data-locked", isCovered);
  }, [isCovered]);
  // A dialog that opens behind the lock must leave the focus to the password.
  const behindLock = useMemo(() => ({ focusable: { trap: !isCovered } }), [isCovered]);
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: it watches the pointer and reacts to nothing
    <div {...layout} onMouseMove={noteMovement}>
      <ConfigProvider modal={behindLock} drawer={behindLock}>
        {children}
        {offline && <OfflineModal />}
      </ConfigProvider>
      {cover && hasToWait && <NamelessLock />}
      {cover && !hasToWait && <IdleModal key={cover} cover={cover} user={user} dispatch={dispatch} />}
    </div>
  );
}
