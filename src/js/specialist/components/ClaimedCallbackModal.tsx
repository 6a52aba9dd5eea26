import type { ReactElement } from "react";
import type { StoreProps } from "../../common/immutable-store";
import { later } from "../../common/utils/pages/later";
import type { SpecialistState } from "../store";

const CallbackCallModal = later(async () => (await import("./CallbackCallModal")).CallbackCallModal);

/** Over every view, as long as a claimed call-back waits to be dialled and no other call goes on. */
export function ClaimedCallbackModal(props: StoreProps<SpecialistState>): ReactElement | null {
  const livecall = props.store.get("livecall");
  const callback = livecall.get("callbackAside") ? null : livecall.get("callback");
  const supportsVoIP = props.store.get("voip").get("ready");
  return (
    callback && (
      <CallbackCallModal key={callback.get("id")} {...props} callback={callback} supportsVoIP={supportsVoIP} />
    )
  );
}
