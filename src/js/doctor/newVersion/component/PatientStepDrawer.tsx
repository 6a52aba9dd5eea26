/*
 * Shows the drawer button and, once a patient is chosen for transport, the transport options
 * beside it. The chosen patient is the only state: both children can set it, and null takes the
 * options away.
 */
import { type ReactElement, useEffect, useState } from "react";
import { DrawerButton } from "../../../common/components/DrawerButton";
import type { StoreProps } from "../../../common/immutable-store";
import type { PdsPatient } from "../../../common/records/patients/PdsPatient";
import { later } from "../../../common/utils/pages/later";
import { liveChat } from "../../../platform/liveChat";
import type { DoctorState } from "../../store";

const TransportOptionsTab = later(
  async () => (await import("../../components/TransportOptionsTab")).TransportOptionsTab,
);

/** What can be begun about a patient without a case, beside the search for the patient of one. */
export function PatientStepDrawer({ store, dispatch }: StoreProps<DoctorState>): ReactElement {
  const [transportPatient, setTransportPatient] = useState<PdsPatient | null>(null);
  // Missing options and an empty collection both count as none.
  const hasTransportOptions = Boolean(store.get("user").get("transportOptions")?.size);

  // The chat's window would lie over the ways of transport.
  useEffect(() => {
    // Without a patient there is no clean-up, so the chat is minimised only after it was hidden. A
    // change from one patient to another minimises it and hides it again.
    if (!transportPatient) return;
    moveChat("hide");
    return () => moveChat("minimise");
  }, [transportPatient]);

  return (
    <>
      <DrawerButton
        store={store}
        dispatch={dispatch}
        autoShow
        fromDoctorPage
        dictationDisabled
        hasTransportOptions={hasTransportOptions}
        onTransportTabChanged={setTransportPatient}
      />
      {transportPatient && (
        <TransportOptionsTab
          patient={transportPatient}
          store={store}
          dispatch={dispatch}
          onChange={setTransportPatient}
        />
      )}
    </>
  );
}

function moveChat(step: "hide" | "minimise"): void {
  try {
    // An error is logged here because one thrown from an effect would make React take down the
    // surrounding tree.
    liveChat()[step]();
  } catch (error) {
    console.error("the live chat stays where it is:", error);
  }
}
