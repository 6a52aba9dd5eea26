/*
 * Tells the referrer that the request is cancelled and offers the ways to try again that the case
 * supports, or to finish. After a direct call it also lists the specialists who were rung. Trying
 * again and finishing both go through the live call's actions; the view keeps no state.
 */
import { Button } from "antd";
import type { List } from "immutable";
import type { ReactElement } from "react";
import type { CallRecord, CaseRecord } from "../../../../common/records/cases/CaseRecord";
import type { Persistent } from "../../../../common/utils/store/persistent";
import { callRecordDescriptionLabel } from "../../../../common/utils/texts/callRecordDescriptionLabel";
import { hostShell } from "../../../../platform/hostShell";
import { LiveCallActions } from "../../../actions/LiveCallActions";
import type { CaseViewProps } from ".";
import classes from "./ActiveCasePanel.module.css";
import { CaseNews } from "./CaseNews";

const { Cancel, TryAgain } = LiveCallActions.Actions;

/** The request has been given up before anybody answered. */
export function CancelledView({ call, dispatch }: CaseViewProps): ReactElement {
  const isCallback = Boolean(call.get("callback"));
  // A missing flag hides its button. With both missing, "Try again with" goes too, and only
  // "Finish" is left.
  const supportsCall = call.get("supportsCall");
  const supportsCallback = call.get("supportsCallback");
  const records = call.get("callRecords");

  function callDirectly(): void {
    // `newCall` is true only when the way of calling changes. After a cancelled call-back this
    // sends `newCall: true`, after a cancelled direct call `newCall: false`.
    dispatch(TryAgain({ callback: false, newCall: isCallback }));
  }
  function askForCallback(): void {
    // The mirror image: a call-back after a call-back is no new call, one after a direct call is.
    dispatch(TryAgain({ callback: true, newCall: !isCallback }));
  }
  function finish(): void {
    // Where there is no host shell the message is skipped, and the request is still cancelled
    // below.
    hostShell()?.postMessage("close");
    dispatch(Cancel());
  }

  return (
    <>
      <CaseNews icon="call_end" title={`The ${isCallback ? "Call Back request" : "call"} has been cancelled.`} />
      {!isCallback && records && !records.isEmpty() && <CalledSpecialists call={call} records={records} />}
      {(supportsCall || supportsCallback) && (
        <>
          <p>Try again with</p>
          <div className={classes.choices}>
            {supportsCall && (
              <Button type="primary" size="large" onClick={callDirectly}>
                Direct Call
              </Button>
            )}
            {supportsCallback && (
              <Button type="primary" size="large" onClick={askForCallback}>
                Call Back
              </Button>
            )}
          </div>
        </>
      )}
      <Button block size="large" onClick={finish}>
        Finish
      </Button>
    </>
  );
}

type CalledSpecialistsProps = { call: Persistent<CaseRecord>; records: List<Persistent<CallRecord>> };

/**
 * One specialist can be rung more than once, so the key joins the user's id with the time of the
 * record; the id alone could occur twice. A record marked `batonPhoneCall` is shown without name
 * and introduction, only with its description.
 */
function CalledSpecialists({ call, records }: CalledSpecialistsProps): ReactElement {
  return (
    <section className={classes.called}>
      <h3>The following specialists were called</h3>
      <ol>
        {records.map((record) => (
          <li key={`${record.getIn(["user", "id"])} ${record.get("dateCreated")}`}>
            {!record.get("batonPhoneCall") && (
              <strong>
                {record.getIn(["user", "name"])}, {record.getIn(["user", "introduction"])}
              </strong>
            )}
            <div>{callRecordDescriptionLabel(call, record)}</div>
          </li>
        ))}
      </ol>
    </section>
  );
}
