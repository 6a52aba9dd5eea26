import { Switch } from "antd";
import type { ReactElement } from "react";
import classes from "./UserMenu.module.css";

/** An entry of the menu, which is the control; its switch only shows the state. */
export function TrainingMode({ on }: { on: boolean }): ReactElement {
  return (
    <span className={classes.trainingMode}>
      Training mode
      <span className="visually-hidden">{on ? "(on)" : "(off)"}</span>
      <Switch size="small" checked={on} tabIndex={-1} aria-hidden />
    </span>
  );
}
