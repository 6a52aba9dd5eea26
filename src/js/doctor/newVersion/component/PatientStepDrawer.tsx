import { type ReactElement, useState } from "react";
import { DrawerButton } from "../../../common/components/DrawerButton";
import type { StoreProps } from "../../../common/immutable-store";
import type { PdsPatient } from "../../../common/records/PdsPatient";
import { liveChat } from "../../../platform/liveChat";
import { TransportOptionsTab } from "../../components/TransportOptionsTab";
import type { DoctorState } from "../../store";

/** What can be begun about a patient without a case, beside the search for the patient of one. */
export function PatientStepDrawer({ store, dispatch }: StoreProps<DoctorState>): ReactElement {
  const [transportPatient, setTransportPatient] = useState<PdsPatient | null>(null);
  const hasTransportOptions = Boolean(store.get("user").get("transportOptions")?.size);

  const changeTransportPatient = (chosen: PdsPatient | null): void => {
    makeRoom(chosen !== null);
    setTransportPatient(chosen);
  };

  return (
    <>
      <DrawerButton
        store={store}
        dispatch={dispatch}
        autoShow
        fromDoctorPage
        dictationDisabled
        hasTransportOptions={hasTransportOptions}
        onTransportTabChanged={changeTransportPatient}
      />
      {hasTransportOptions && (
        <TransportOptionsTab
          patient={transportPatient}
          store={store}
          dispatch={dispatch}
          onChange={changeTransportPatient}
        />
      )}
    </>
  );
}

/** The chat's window would lie over the ways of transport. */
function makeRoom(isNeeded: boolean): void {
  try {
    if (isNeeded) liveChat().hide();
    else liveChat().minimise();
  } catch (error) {
    console.error("the live chat stays where it is:", error);
  }
}
