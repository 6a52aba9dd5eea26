import { type ReactElement, useEffect } from "react";
import { TiEIntegrationActions } from "../../../common/actions/TiEIntegrationActions";
import { EmptyListNotice } from "../../../common/components/EmptyListNotice";
import { Loaded } from "../../../common/components/Loaded";
import type { StoreProps } from "../../../common/immutable-store";
import { loadOf } from "../../../common/reducers/loads";
import { useReveal } from "../../../common/utils/useReveal";
import type { AdminPageState } from "../../store";
import { HospitalSettings } from "./HospitalSettings";
import { HospitalTree } from "./HospitalTree";
import classes from "./TiEIntegrationComponent.module.css";

const { FetchHospitals } = TiEIntegrationActions.Actions;

/** How the hospitals' integration engines hear of their cases. */
export function TiEIntegrationComponent({ store, dispatch }: StoreProps<AdminPageState>): ReactElement {
  const state = store.get("TiEIntegrationConfig");
  const [hospitals, selectedId] = [state.get("hospitals"), state.get("selectedHospitalId")];
  const [settings, revealSettings] = useReveal();
  useEffect(() => {
    dispatch(FetchHospitals());
  }, [dispatch]);

  return (
    <div className={classes.columns}>
      <Loaded
        load={loadOf(store, "tieHospitals")}
        what="hospitals"
        onRetry={() => dispatch(FetchHospitals())}
        isEmpty={hospitals.get("items").isEmpty()}
        empty={<EmptyListNotice glyph="info-circle">There are no hospitals yet.</EmptyListNotice>}
      >
        <HospitalTree hospitals={hospitals} selectedId={selectedId} dispatch={dispatch} onSelected={revealSettings} />
      </Loaded>
      <div ref={settings}>
        {/* Another hospital starts afresh, its dialogs, too. */}
        {selectedId && <HospitalSettings key={selectedId} state={state} hospitalId={selectedId} dispatch={dispatch} />}
      </div>
    </div>
  );
}
