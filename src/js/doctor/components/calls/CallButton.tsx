import type { ReactElement } from "react";
import { MaterialIcon } from "../../../common/components/controls/MaterialIcon";
import { classNames } from "../../../common/utils/screen/styled";
import classes from "./CallButton.module.css";

type CallButtonProps = {
  icon: string;
  label: string;
  /** The call can be placed now. */
  active: boolean;
  /** Stands below the label while active. */
  note?: string;
  onClick?: () => void;
};

/** The large control that places a call from the browser. */
export function CallButton({ icon, label, active, note, onClick }: CallButtonProps): ReactElement {
  return (
    <button type="button" className={classNames(classes.button, active && classes.active)} onClick={onClick}>
      <span className={classes.icon}>
        <MaterialIcon name={icon} />
      </span>
      {label}
      {active && note && <small className={classes.note}>{note}</small>}
    </button>
  );
}
