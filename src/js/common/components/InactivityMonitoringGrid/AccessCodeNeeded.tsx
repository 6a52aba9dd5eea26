import { Button } from "antd";
import type { ReactElement } from "react";
import { SIGN_IN_PAGE } from "../../utils/pages/pages";
import { isApp } from "../../utils/screen/device";
import { MaterialIcon } from "../controls/MaterialIcon";
import classes from "./InactivityMonitoringGrid.module.css";

/** The sign-in page has a tab of its own: this one keeps what was written, and opens as soon as the session does. */
export function AccessCodeNeeded({ onLeave }: { onLeave: () => void }): ReactElement {
  const way = isApp() ? { onClick: onLeave } : { href: SIGN_IN_PAGE, target: "_blank" };
  return (
    <div className={classes.message}>
      <MaterialIcon name="timelapse" />
      <p>Your account needs an access code as well. Please sign in again.</p>
      <Button danger type="primary" block className={classes.resume} {...way}>
        Sign in
      </Button>
    </div>
  );
}
