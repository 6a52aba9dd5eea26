/*
 * Shows a notice in place of the picture once a consultation is over, and passes the click on its
 * one button to the caller, which does the closing.
 */
import { Button } from "antd";
import type { ReactElement } from "react";
import { MaterialIcon } from "../../controls/MaterialIcon";
import classes from "./VideoConsultation.module.css";

export function EndedMessage({ onClose }: { onClose: () => void }): ReactElement {
  return (
    <div className={classes.box} role="status">
      <MaterialIcon name="thumb_up" className={classes.picture} />
      <h2>The virtual consultation has ended</h2>
      <Button type="primary" size="large" block onClick={onClose}>
        Close
      </Button>
    </div>
  );
}
