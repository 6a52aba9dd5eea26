/*
 * Shows a tree of hospitals beside the settings of the one chosen in it. The hospitals are fetched
 * on mounting; a choice runs through `select`, which asks about unsaved work, notes the id
 * locally, has the store change its current hospital and then reveals the settings. Two ids are
 * kept apart: the local one marks the choice at once, while the store's decides whether the
 * settings form is rendered.
 */
import { type ReactElement, useCallback, useEffect, useState } from "react";
import { TiEIntegrationActions } from "../../../common/actions/TiEIntegrationActions";
import { EmptyListNotice } from "../../../common/components/lists/EmptyListNotice";
import { Loaded } from "../../../common/components/lists/Loaded";
import type { StoreProps } from "../../../common/immutable-store";
import { loadOf } from "../../../common/reducers/loads";
import { useReveal } from "../../../common/utils/screen/useReveal";
import { mayLeave } from "../../../common/utils/typing/unsavedWork";
import type { AdminPageState } from "../../store";
import { HospitalSettings } from "./HospitalSettings";
import { HospitalTree } from "./HospitalTree";
import classes from "./TiEIntegrationComponent.module.css";
import { settingsOf } from "./tieSettings";

const { ChangeCurrentHospitalId, FetchHospitals } = TiEIntegrationActions.Actions;

/** How the hospitals' integration engines hear of their cases. */
export function TiEIntegrationComponent({ store, dispatch }: StoreProps<AdminPageState>): ReactElement {
  const state = store.get("TiEIntegrationConfig");
  const [hospitals, selectedId] = [state.get("hospitals"), state.get("selectedHospitalId")];
  // Set before the store's id follows, so the tree and the loading or retry state have a hospital
  // to go by while `selectedId` is still empty.
  const [chosenId, setChosenId] = useState<string>();
  const [settings, revealSettings] = useReveal();
  useEffect(() => {
    dispatch(FetchHospitals());
  }, [dispatch]);
  const select = useCallback(
    async (id?: string): Promise<void> => {
      // Asked before anything changes, so a refusal leaves both the mark in the tree and the
      // settings as they were. Without a hospital in the store there is no work to ask about.
      if (selectedId && !(await mayLeave(settingsOf(selectedId)))) return;
      setChosenId(id);
      // Awaited so that the settings are revealed after the change has been dealt with, not
      // before.
      await dispatch(ChangeCurrentHospitalId(id));
      revealSettings();
    },
    [selectedId, dispatch, revealSettings],
  );

  return (
    <div className={classes.columns}>
      <Loaded
        load={loadOf(store, "tieHospitals")}
        what="hospitals"
        onRetry={() => dispatch(FetchHospitals())}
        isEmpty={hospitals.get("items").isEmpty()}
        empty={<EmptyListNotice glyph="info-circle">There are no hospitals yet.</EmptyListNotice>}
      >
        <HospitalTree hospitals={hospitals} selectedId={chosenId} onSelect={select} />
      </Loaded>
      <div ref={settings}>
        {chosenId && (
          <Loaded
            load={selectedId ? "loaded" : loadOf(store, "tieSettings")}
            what="settings"
            onRetry={() => dispatch(ChangeCurrentHospitalId(chosenId))}
          >
            {/* Another hospital starts afresh, its dialogs, too. */}
            {selectedId && (
              <HospitalSettings key={selectedId} state={state} hospitalId={selectedId} dispatch={dispatch} />
            )}
          </Loaded>
        )}
      </div>
    </div>
  );
}
