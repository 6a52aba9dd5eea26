/*
 * Draws a fixed notice, an icon above one heading, and takes no props, so nothing in the store can
 * alter it.
 */
import type { ReactElement } from "react";
import { MaterialIcon } from "../../common/components/controls/MaterialIcon";
import classes from "./NoCallPanel.module.css";

/** The live view while no case is open. */
export function NoCallPanel(): ReactElement {
  return (
    <div className={classes.empty}>
      <MaterialIcon name="devices" className={classes.icon} />
      <h2>This is where you can share data during a live consultation.</h2>
    </div>
  );
}
