/*
 * Draws a dialog that tells of the lost connection and offers the support address as a mail link.
 * It keeps no state and has no button to close it: the parent shows it by mounting it and hides it
 * by unmounting.
 */
import type { ReactElement } from "react";
import { SUPPORT_EMAIL } from "../../utils/server/settings";
import { Dialog } from "../dialogs/Dialog";
import classes from "./InactivityMonitoringGrid.module.css";

/** Goes away by itself once the network is back. */
export function OfflineModal(): ReactElement {
  return (
    <Dialog title="Session disconnected" hideTitle className={`${classes.dialog} ${classes.offline}`}>
      <div className={classes.message}>
        <i className="fa fa-exclamation-circle" aria-hidden="true" />
        <p>Your session is disconnected.</p>
        <p>
          Please check your network connection or
          <br />
          contact <a href={`mailto:${SUPPORT_EMAIL}`}>{SUPPORT_EMAIL}</a>.
        </p>
      </div>
    </Dialog>
  );
}
