/*
 * The whole row is a single button that toggles training mode, so a click on the text works as
 * well as one on the leave label. Nothing here checks the mode: the parent decides when the row is
 * shown.
 */
import type { ReactElement } from "react";
import { UserActions } from "../../common/actions/UserActions";
import { classNames } from "../../common/utils/screen/styled";
import { useIsPhoneDevices } from "../../common/utils/screen/useMediaQuery";
import type { Dispatch } from "../../common/utils/store/buildActions";
import classes from "./TrainingModeRow.module.css";

/** Nobody should take a training case for a real one. */
export function TrainingModeRow({ dispatch }: { dispatch: Dispatch }): ReactElement {
  // The hook is the left operand of && and so runs on each render, as React demands of hooks;
  // behind a condition it would break their order.
  return (
    <button
      type="button"
      className={classNames(classes.row, useIsPhoneDevices() && classes.stacked)}
      onClick={() => dispatch(UserActions.Actions.ToggleTrainingMode())}
    >
      <span>You are currently in training mode. Specialists still get your cases.</span>
      <span className={classes.leave}>Leave training mode</span>
    </button>
  );
}
