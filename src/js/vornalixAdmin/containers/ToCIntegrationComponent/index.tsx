/*
 * Shows the organisation tree beside the settings of the commissioning group or practice picked in
 * it. A pick goes from the tree to `select`, which asks about unsaved edits, notes the choice,
 * dispatches its loading and then reveals the settings. The choice lives in the component and the
 * loaded settings in the store, so each render compares the two and draws a panel only when they
 * agree or, for a group, when nothing has been picked yet.
 */
import { type ReactElement, useCallback, useState } from "react";
import { ToCIntegrationActions } from "../../../common/actions/ToCIntegrationActions";
import { Loaded } from "../../../common/components/lists/Loaded";
import type { StoreProps } from "../../../common/immutable-store";
import { isSameId } from "../../../common/reducers/caseRows";
import { loadOf } from "../../../common/reducers/loads";
import { useReveal } from "../../../common/utils/screen/useReveal";
import { mayLeave } from "../../../common/utils/typing/unsavedWork";
import { LoadedOrganisationTree } from "../../../users/containers/LoadedOrganisationTree";
import type { AdminPageState } from "../../store";
import { ToCCcgSettingPanel } from "../ToCComponent";
import classes from "./ToCIntegrationComponent.module.css";
import { ToCIntegrationSettingPanel, UNSAVED_SETTINGS } from "./ToCIntegrationSettingPanel";

const { ChangeCurrentCcgId, ChangeCurrentPracticeId } = ToCIntegrationActions.Actions;

/** A commissioning group or, with its group, a practice. */
type Choice = { ccgId: number; practiceId?: number };

/** How practices get their reports over MESH. */
export function ToCIntegrationComponent({ store, dispatch }: StoreProps<AdminPageState>): ReactElement {
  const [chosen, setChosen] = useState<Choice>();
  const [settings, revealSettings] = useReveal();

  const load = useCallback(
    (choice: Choice) =>
      dispatch(choice.practiceId ? ChangeCurrentPracticeId(choice) : ChangeCurrentCcgId(choice.ccgId)),
    [dispatch],
  );
  const select = useCallback(
    async (key: string): Promise<void> => {
      // "12/practices/34" gives group 12 and practice 34. "12" leaves `id` undefined, whose number
      // is NaN and ends as no practice.
      const [ccg, kind, id] = key.split("/");
      // A third part under another kind names neither a group nor a practice, so it is dropped
      // before the user is asked anything.
      if (id !== undefined && kind !== "practices") return;
      // Asked before anything changes, so that a refusal leaves both the choice and the panel as
      // they were.
      if (!(await mayLeave(UNSAVED_SETTINGS))) return;
      const [ccgId, practiceId] = [Number(ccg), Number(id)];
      const choice = ccgId ? { ccgId, practiceId: practiceId || undefined } : undefined;
      // Noted before the load, so that the settings of the former choice are hidden while the new
      // ones are on their way.
      setChosen(choice);
      if (choice) await load(choice);
      revealSettings();
    },
    [load, revealSettings],
  );

  const state = store.get("ToCIntegrationConfig");
  const [ccgId, practiceId] = [state.get("ccgId"), state.get("practiceId")];
  // Those of the former one stay in the store until the next have come.
  const isGroupShown = practiceId === null && ccgId !== null && (!chosen || keyOf(chosen) === String(ccgId));
  const isShown = isGroupShown || (practiceId !== null && isSameId(practiceId, chosen?.practiceId));
  // Until something is picked, the tree marks the group that the store already holds.
  const groupKey = isGroupShown ? String(ccgId) : undefined;
  return (
    <div className={classes.columns}>
      <LoadedOrganisationTree
        store={store}
        dispatch={dispatch}
        selectedKey={chosen ? keyOf(chosen) : groupKey}
        onSelect={select}
      />
      <div ref={settings}>
        {(chosen || isShown) && (
          <Loaded
            load={isShown ? "loaded" : loadOf(store, "tocSettings")}
            what="settings"
            onRetry={() => chosen && load(chosen)}
          >
            {isShown &&
              (isGroupShown ? (
                <ToCCcgSettingPanel store={store} dispatch={dispatch} />
              ) : (
                <ToCIntegrationSettingPanel key={practiceId} store={store} dispatch={dispatch} />
              ))}
          </Loaded>
        )}
      </div>
    </div>
  );
}

/**
 * Writes what `select` takes apart, so the two must change together.
 */
const keyOf = ({ ccgId, practiceId }: Choice): string =>
  practiceId ? `${ccgId}/practices/${practiceId}` : String(ccgId);
