/*
 * Shows the referrer a request while its status is still waiting, in one of two forms that the
 * `callback` flag chooses. A call back counts down to its limit and reports the end through
 * `onTimeout`; a direct call counts up the time waited and has no limit here. Both clocks start
 * from `calledDateTime` and are left out while it is missing. The cancel button asks first, and
 * acts only if the view is still shown once the answer is in.
 */
import { Button } from "antd";
import type { ReactElement, ReactNode } from "react";
import { confirmed } from "../../../../common/actions/confirmed";
import { Countdown } from "../../../../common/components/controls/Countdown";
import { useIsShown } from "../../../../common/utils/screen/useIsShown";
import { serverNow } from "../../../../common/utils/server/serverNow";
import { centred } from "../../../../common/utils/texts/markup";
import type { MinutesAndSeconds } from "../../../../common/utils/times/minutesAndSeconds";
import { LiveCallActions } from "../../../actions/LiveCallActions";
import type { CaseViewProps } from ".";
import classes from "./ActiveCasePanel.module.css";
import { CaseNews } from "./CaseNews";
import { TimeWaited } from "./TimeWaited";

/**
 * Twenty minutes, or 1,200,000 ms. The hint under the button tells the referrer the same figure in
 * words, so both must change together.
 */
const CALL_WAIT_LIMIT_IN_MS = 20 * 60_000;

type WaitingViewProps = CaseViewProps & {
  /** Nobody has called back in time. */
  onTimeout: () => void;
};

/** The service rings its specialists. */
export function WaitingView({ call, dispatch, onTimeout }: WaitingViewProps): ReactElement {
  // A function, to be called after a wait: a value taken at render time would be out of date by
  // then.
  const isWaiting = useIsShown();
  const isCallback = call.get("callback");
  const calledAt = call.get("calledDateTime");
  // Until the count is known, it is shown as 0.
  const specialists = call.get("numberOfSpecialists") ?? 0;

  async function cancel(): Promise<void> {
    const what = isCallback ? "Call Back request" : "call";
    const message = centred(`Are you sure you want to cancel this ${what}?`);
    // Somebody may have answered meanwhile.
    if ((await confirmed({ dispatch }, { message })) && isWaiting()) dispatch(LiveCallActions.Actions.InterruptCall());
  }

  return (
    <>
      {isCallback ? (
        <CaseNews icon="ring_volume" title="Call Back has you been arranged.">
          <p>
            Expect Call Back from: <strong className={classes.large}>{call.get("inboundPhoneNumber")}</strong>
          </p>
          <p>
            Please make sure the phone with the number{" "}
            <span className={classes.phoneNumber}>{formatCallbackNumber(call.get("callbackPhoneNumber"))}</span> has
            signal.
          </p>
        </CaseNews>
      ) : (
        <CaseNews icon="phone_in_talk" title="We are trying to connect you with an available specialist." />
      )}
      <p>
        There are currently {`${specialists}\u00a0${call.get("department")}\u00a0specialist`}
        {specialists > 1 && "s"} on call.
      </p>
      <Button danger block size="large" onClick={cancel}>
        {isCallback ? "Cancel Call Back request" : "Cancel Call"}
      </Button>
      {isCallback ? (
        <>
          <Hint>
            After 20 minutes your request will be cancelled. You will be able to send another request after that time.
          </Hint>
          {calledAt && (
            <Countdown
              until={calledAt + CALL_WAIT_LIMIT_IN_MS}
              clock={serverNow}
              onEnd={onTimeout}
              renderer={timeLeft}
            />
          )}
        </>
      ) : (
        <>
          {calledAt && (
            <p>
              You have been waiting for <TimeWaited since={calledAt} />
            </p>
          )}
          <Hint>The specialists are sometimes busy, please allow at least a couple of minutes for them to answer.</Hint>
        </>
      )}
    </>
  );
}

function Hint({ children }: { children: ReactNode }): ReactElement {
  return (
    <p className={classes.hint}>
      <i className="fa fa-info-circle" aria-hidden="true" /> {children}
    </p>
  );
}

/** The number has eleven digits or more. */
function formatCallbackNumber(number = ""): string {
  // "01234567890" becomes "01234 567 890": whatever follows the eighth digit stays in the last
  // group. A missing number leaves just the two joining blanks, which `trim` turns into an empty
  // string.
  return [number.slice(0, 5), number.slice(5, 8), number.slice(8)].join(" ").trim();
}

function timeLeft({ minutes, seconds }: MinutesAndSeconds): ReactNode {
  // Both parts are padded strings, hence the comparison with "00". "04" and "09" read "04:09
  // minutes remaining"; at "00" and "00" the text disappears.
  const isOver = minutes === "00" && seconds === "00";
  return isOver ? null : `${minutes}:${seconds} minutes remaining`;
}
