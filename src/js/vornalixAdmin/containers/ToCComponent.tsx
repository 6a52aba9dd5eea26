/*
 * Switches ToC on or off for a whole group, with a question before anything is sent. A turn of the
 * switch goes to `turn`, which waits for `askToSwitch` and dispatches the save only after a yes.
 * The switch itself follows the store's config, so it stays where it was after a no.
 */
import { Switch } from "antd";
import { type ReactElement, useId } from "react";
import { confirmed } from "../../common/actions/confirmed";
import { ToCIntegrationActions } from "../../common/actions/ToCIntegrationActions";
import { DashboardPanel } from "../../common/components/newVersion/DashboardPanel";
import type { StoreProps } from "../../common/immutable-store";
import type { Dispatch } from "../../common/utils/store/buildActions";
import type { AdminPageState } from "../store";
import classes from "./ToCComponent.module.css";

/** Whether a commissioning group lets its practices have their reports over MESH. */
export function ToCCcgSettingPanel({ store, dispatch }: StoreProps<AdminPageState>): ReactElement | null {
  const state = store.get("ToCIntegrationConfig");
  const [ccgId, config] = [state.get("ccgId"), state.get("config")];
  // Until both are there nothing is rendered, so the switch cannot stand over a value that has not
  // come.
  if (ccgId === null || !config) return null;
  const isOn = config.get("available") === true;
  async function turn(available: boolean): Promise<void> {
    // The id is tested again because TypeScript does not carry the check above into a function
    // declaration.
    if (ccgId !== null && (await askToSwitch(dispatch, available))) {
      await dispatch(ToCIntegrationActions.Actions.SaveCcgConfig({ ccgId, available }));
    }
  }
  return (
    <DashboardPanel title="ToC Integration">
      <ToCSwitch isOn={isOn} onTurn={turn} />
    </DashboardPanel>
  );
}

/** Changes nothing by itself: it is on when the server says so. */
export function ToCSwitch({ isOn, onTurn }: { isOn: boolean; onTurn: (isOn: boolean) => void }): ReactElement {
  // Ties the label to its switch, and differs for each switch on the page.
  const id = useId();
  return (
    <span className={classes.switch}>
      <Switch id={id} checked={isOn} onChange={onTurn} />
      <label htmlFor={id}>{isOn ? "On " : "Off"}</label>
    </span>
  );
}

/**
 * Words the question for the wanted state, not the present one: true gives "enable" and "Switch
 * On".
 */
export async function askToSwitch(dispatch: Dispatch, isOn: boolean): Promise<boolean> {
  const [done, name] = isOn ? ["enable", "on"] : ["disable", "off"];
  const answer = await confirmed(
    { dispatch },
    {
      title: "Confirm ToC status requesting units",
      message: `You are about to ${done} ToC for all requesting units under this authority group.Please confirm that you're aware of this and want to switch ${name} ToC.`,
      cancelLabel: "Cancel",
      okLabel: isOn ? "Switch On" : "Switch Off",
    },
  );
  // Whatever else the dialog answers counts as a no.
  return answer === true;
}
