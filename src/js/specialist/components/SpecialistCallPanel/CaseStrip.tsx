/*
 * Heads an open case with its number, the state of its call and the buttons that the state allows.
 * The parent says whether the call has ended, whether the browser's telephone is in use and
 * whether another call may be offered, while the strip itself works out whether somebody is
 * talking.
 */
import { Button } from "antd";
import type { ReactElement } from "react";
import { confirmed } from "../../../common/actions/confirmed";
import { VoIPActions } from "../../../common/actions/VoIPActions";
import { CustomTooltip } from "../../../common/components/controls/CustomTooltip";
import { MaterialIcon } from "../../../common/components/controls/MaterialIcon";
import { classNames } from "../../../common/utils/screen/styled";
import { useIsShown } from "../../../common/utils/screen/useIsShown";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import type { OpenCase } from "../../reducers/livecall/LiveCallState";
import { momentText } from "../../utils/momentText";
import { isLive, isTalkingAgain } from "./caseStates";
import classes from "./SpecialistCallPanel.module.css";

type CaseStripProps = {
  call: OpenCase;
  /** The call was open here until it ended. */
  hasEnded: boolean;
  /** The browser's own telephone is in use. */
  isConnected: boolean;
  /** Offers to call the referrer again. */
  onCallAgain?: () => void;
  dispatch: Dispatch;
};

/** Which case is open, and how its call stands. */
export function CaseStrip({ call, hasEnded, isConnected, onCallAgain, dispatch }: CaseStripProps): ReactElement {
  const isShown = useIsShown();
  // A further call to the referrer counts as talking, just like the first one.
  const isTalking = isLive(call) || isTalkingAgain(call);

  async function hangUp(): Promise<void> {
    const isSure = await confirmed({ dispatch }, { message: "Are you sure you want to hang up?" });
    // The strip may have gone while the question was open. Without isShown, a late yes would hang
    // up although this case is no longer on the screen.
    if (isSure && isShown()) dispatch(VoIPActions.Actions.HangUp());
  }
  // The status element is there even when empty, because screen readers announce changes inside a
  // live region they already know. Talking takes precedence over an ended call, and the date of
  // the case appears only when neither applies. Hang Up depends on isConnected alone, so it can be
  // there without the live message.
  return (
    <header className={classNames(classes.strip, isTalking && classes.talking)}>
      <h2 className={classes.badge}>Case {call.id}</h2>
      <span role="status" className={classes.progress}>
        {isTalking && (
          <>
            <MaterialIcon name="call" /> You are in a live call. It is recorded.
          </>
        )}
        {!isTalking && hasEnded && "The call has ended."}
      </span>
      {!isTalking && !hasEnded && <span>{momentText(call.dateCreated)}</span>}
      {isConnected && (
        <Button danger type="primary" icon={<MaterialIcon name="call_end" />} onClick={hangUp}>
          Hang Up
        </Button>
      )}
      {onCallAgain && (
        <CustomTooltip title="Call referrer again">
          <Button icon={<MaterialIcon name="call" />} onClick={onCallAgain}>
            Call again
          </Button>
        </CustomTooltip>
      )}
    </header>
  );
}
