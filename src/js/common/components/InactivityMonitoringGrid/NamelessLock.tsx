/*
 * Shows a dialog above everything else with a link to the sign-in page, but not before the
 * component has been mounted for three seconds. Until then it renders nothing, so a parent that
 * takes it away sooner never lets the dialog flash up.
 */
import { Button } from "antd";
import { type ReactElement, useEffect, useState } from "react";
import { LAYERS } from "../../styles/theme";
import { SIGN_IN_PAGE } from "../../utils/pages/pages";
import { MaterialIcon } from "../controls/MaterialIcon";
import { Dialog } from "../dialogs/Dialog";
import classes from "./InactivityMonitoringGrid.module.css";

const PATIENCE = 3000;

/** A page that starts behind the lock learns whose password opens it. Should that take long, there is another way in. */
export function NamelessLock(): ReactElement | null {
  const [isLate, setIsLate] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setIsLate(true), PATIENCE);
    // Being unmounted ends the wait, and mounting again starts a new one of the full length.
    return () => clearTimeout(timer);
  }, []);
  if (!isLate) return null;
  return (
    <Dialog title="Session locked" hideTitle className={classes.dialog} zIndex={LAYERS.topMost}>
      <div className={classes.message}>
        <MaterialIcon name="timelapse" />
        <p>Your session is locked, and the server does not answer yet. Please wait, or sign in again.</p>
        <Button danger type="primary" block className={classes.resume} href={SIGN_IN_PAGE}>
          Sign in
        </Button>
      </div>
    </Dialog>
  );
}
