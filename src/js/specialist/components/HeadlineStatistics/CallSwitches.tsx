/*
 * Renders two labelled switches for the availability box. Both are controlled: their position
 * comes from the props, and a press dispatches an action without moving the switch itself. It
 * moves once the changed user comes back down through the props. Neither component keeps state of
 * its own.
 */
import { Switch } from "antd";
import type { MapOf } from "immutable";
import { type ReactElement, useId } from "react";
import { UserActions } from "../../../common/actions/UserActions";
import { CustomTooltip } from "../../../common/components/controls/CustomTooltip";
import { trackEvent } from "../../../common/mixpanel";
import type { UserState } from "../../../common/reducers/user";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { SpecialistScheduleActions } from "../../actions/SpecialistScheduleActions";
import classes from "./HeadlineStatistics.module.css";

const CANNOT_GIVE_UP =
  "It's not possible to take yourself off 'first on call', but one of your colleagues can take it from you.";

type FirstOnCallSectionProps = { isFirstOnCall: boolean; dispatch: Dispatch };

/** Who is first on call is rung before the colleagues, until one of them takes over. */
export function FirstOnCallSection({ isFirstOnCall, dispatch }: FirstOnCallSectionProps): ReactElement {
  const id = useId();
  // The switch still reports presses while it is on, because it is only marked as disabled. This
  // check keeps such a press from dispatching; it just opens the explanation.
  const takeOver = (): void => {
    if (!isFirstOnCall) dispatch(SpecialistScheduleActions.Actions.GoFirstOnCall());
  };
  return (
    <label className={classes.switch} htmlFor={id}>
      <CustomTooltip
        trigger="click"
        placement="bottom"
        // It stays until the next click, which may be meant for what lies beneath.
        classNames={{ root: classes.explanation }}
        title={isFirstOnCall ? CANNOT_GIVE_UP : "Tap to become 'first on call'"}
      >
        <Switch
          id={id}
          size="small"
          checked={isFirstOnCall}
          // Not disabled for the browser, which would keep the explanation back.
          aria-disabled={isFirstOnCall}
          className={isFirstOnCall ? classes.fixed : undefined}
          onChange={takeOver}
        />
      </CustomTooltip>
      I'm first on call
    </label>
  );
}

type MachineDetectionProps = { user: MapOf<UserState>; dispatch: Dispatch };

export function MachineDetection({ user, dispatch }: MachineDetectionProps): ReactElement {
  const switchId = useId();
  // The setting is stored the other way round, so a user without `disableAMD` has detection on.
  const isOn = !user.get("disableAMD");
  const change = (): void => {
    const id = user.get("id");
    // What is shown now is also the new value of the opposite flag: with detection on, `isOn` is
    // true and `disableAMD: true` turns it off. Without an id there is no profile to save to, and
    // nothing is dispatched.
    if (id) dispatch(UserActions.Actions.SaveProfile({ id, changeSet: { disableAMD: isOn } }));
    trackEvent(`${isOn ? "Disable" : "Enable"} answer machine detection`);
  };
  return (
    <CustomTooltip
      trigger={["hover", "focus"]}
      title="If you're working in a loud environment, you may want to turn off answering machine detection."
    >
      <label className={classes.switch} htmlFor={switchId}>
        <Switch id={switchId} size="small" checked={isOn} onChange={change} />
        <span>
          Enable answer machine detection <i className="fa fa-info-circle" aria-hidden="true" />
        </span>
      </label>
    </CustomTooltip>
  );
}
