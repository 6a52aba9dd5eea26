import { type ReactElement, useCallback, useState } from "react";
import { ToCIntegrationActions } from "../../../common/actions/ToCIntegrationActions";
import { Loaded } from "../../../common/components/Loaded";
import type { StoreProps } from "../../../common/immutable-store";
import { loadOf } from "../../../common/reducers/loads";
import { mayLeave } from "../../../common/utils/unsavedWork";
import { useReveal } from "../../../common/utils/useReveal";
import { LoadedOrganisationTree } from "../../../users/containers/LoadedOrganisationTree";
import type { AdminPageState } from "../../store";
import { ToCCcgSettingPanel } from "../ToCComponent";
import classes from "./ToCIntegrationComponent.module.css";
import { ToCIntegrationSettingPanel, UNSAVED_SETTINGS } from "./ToCIntegrationSettingPanel";

const { ChangeCurrentCcgId, ChangeCurrentPracticeId } = ToCIntegrationActions.Actions;

type Practice = { ccgId: number; practiceId: number };

/** How practices get their reports over MESH. */
export function ToCIntegrationComponent({ store, dispatch }: StoreProps<AdminPageState>): ReactElement {
  const [practice, setPractice] = useState<Practice>();
  const [settings, revealSettings] = useReveal();

  const select = useCallback(
    async (key: string): Promise<void> => {
      const [ccg, kind, id] = key.split("/");
      if (id !== undefined && kind !== "practices") return;
      if (!(await mayLeave(UNSAVED_SETTINGS))) return;
      const [ccgId, practiceId] = [Number(ccg), Number(id)];
      const chosen = practiceId ? { ccgId, practiceId } : undefined;
      setPractice(chosen);
      if (chosen) await dispatch(ChangeCurrentPracticeId(chosen));
      else if (ccgId) await dispatch(ChangeCurrentCcgId(ccgId));
      revealSettings();
    },
    [dispatch, revealSettings],
  );

  const state = store.get("ToCIntegrationConfig");
  const [shownCcg, shownPractice] = [state.get("ccgId"), state.get("practiceId")];
  // Those of the former one stay in the store until the next have come.
  const isPracticeShown = practice !== undefined && shownPractice === practice.practiceId;
  const isGroupShown = !practice && shownCcg !== null && shownPractice === null;
  const groupKey = isGroupShown ? String(shownCcg) : undefined;
  return (
    <div className={classes.columns}>
      <LoadedOrganisationTree
        store={store}
        dispatch={dispatch}
        selectedKey={practice ? `${practice.ccgId}/practices/${practice.practiceId}` : groupKey}
        onSelect={select}
      />
      <div ref={settings}>
        {isGroupShown && <ToCCcgSettingPanel store={store} dispatch={dispatch} />}
        {practice && (
          <Loaded
            load={isPracticeShown ? "loaded" : loadOf(store, "tocSettings")}
            what="settings"
            onRetry={() => dispatch(ChangeCurrentPracticeId(practice))}
          >
            {isPracticeShown && (
              <ToCIntegrationSettingPanel key={practice.practiceId} store={store} dispatch={dispatch} />
            )}
          </Loaded>
        )}
      </div>
    </div>
  );
}
