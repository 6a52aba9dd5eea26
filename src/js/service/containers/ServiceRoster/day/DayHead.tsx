/*
 * Sets the buttons for adding a specialist beside the strip of unanswered calls. Each button only
 * dispatches an action, and both are left out for users without canWrite, while the "capacity
 * alert" caption stays. The other props go on to CapacityStrip untouched.
 */
import type { ReactElement } from "react";
import { classNames } from "../../../../common/utils/screen/styled";
import type { Dispatch } from "../../../../common/utils/store/buildActions";
import { ServiceActions } from "../../../actions/ServiceActions";
import { TitleButton } from "../../../components/TitleButton";
import { CapacityStrip, type CapacityStripProps } from "./CapacityStrip";
import classes from "./DayGrid.module.css";

const { CreatingServiceUser, InvitingSpecialist } = ServiceActions.Actions;

/**
 * Whatever CapacityStripProps gains reaches the strip through the rest props, without a change
 * here.
 */
type DayHeadProps = CapacityStripProps & {
  /** The signed-in user may add specialists. */
  canWrite: boolean;
  dispatch: Dispatch;
};

/** Above the specialists, and above their times. */
export function DayHead({ canWrite, dispatch, ...strip }: DayHeadProps): ReactElement {
  // The line class belongs to DayGrid.module.css and is also on the hour labels and the rows, so a
  // change to it there reaches all three.
  return (
    <div className={classNames(classes.line, classes.head)}>
      <div className={classes.tools}>
        {canWrite && (
          <>
            <TitleButton
              title="Search for a specialist to add to this service"
              glyph="fa-search-plus"
              onClick={() => dispatch(InvitingSpecialist())}
            />
            <TitleButton
              title="Add a new specialist to the service"
              glyph="fa-plus"
              onClick={() => dispatch(CreatingServiceUser({ specialist: true }))}
            />
          </>
        )}
        <span className={classes.alert} title="Call unanswered because capacity has been reached">
          capacity alert
        </span>
      </div>
      <CapacityStrip {...strip} />
    </div>
  );
}
