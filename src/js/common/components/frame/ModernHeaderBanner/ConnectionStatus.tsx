/*
 * Draws the state of the connection as a dot and puts the same state into words for screen
 * readers.
 */
import type { ReactElement } from "react";
import { classNames } from "../../../utils/screen/styled";
import classes from "./ConnectionStatus.module.css";

/** Whether the server can reach this page. */
export function ConnectionStatus({ connected }: { connected: boolean }): ReactElement {
  // Undefined while connected: the dot then has no tooltip, and its label falls back to the
  // connected text.
  const warning = connected ? undefined : "Attempting to re-connect to Vornalix...";
  return (
    <span
      className={classNames(classes.dot, connected && classes.connected)}
      role="status"
      title={warning}
      aria-label={warning ?? "Connected to Vornalix"}
    />
  );
}
