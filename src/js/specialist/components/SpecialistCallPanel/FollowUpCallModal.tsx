/*
 * Shows a dialog while a further call to the referrer is being set up, and offers another try when
 * it fails. The call's followupCallStatus drives everything: textOf turns it into a message, and a
 * status without one closes the dialog. The buttons only dispatch actions, so the dialog changes
 * once the status in the store does.
 */
import { Button } from "antd";
import type { ReactElement, ReactNode } from "react";
import { MaterialIcon } from "../../../common/components/controls/MaterialIcon";
import { Dialog } from "../../../common/components/dialogs/Dialog";
import { CasePatientBanner } from "../../../common/components/patients/CasePatientBanner";
import { PatientInfoHeader } from "../../../common/components/patients/PatientInfoHeader";
import type { FollowupCallStatus } from "../../../common/records/cases/CaseRecord";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { LiveCallActions } from "../../actions/LiveCallActions";
import type { OpenCase } from "../../reducers/livecall/LiveCallState";
import { CaseID } from "./CaseID";
import classes from "./FollowUpCallModal.module.css";

/**
 * Read once, when this module loads. Actions replaced after that are not seen here.
 */
const { CancelFollowupCall, InitiateFollowupCall } = LiveCallActions.Actions;

/** Follows a further call to the referrer until both are on the line. */
export function FollowUpCallModal({ call, dispatch }: { call: OpenCase; dispatch: Dispatch }): ReactElement | null {
  const { id, followupCallStatus: status } = call;
  const text = textOf(status, call);
  // The text decides whether there is a dialog at all, so a new status needs a case in textOf
  // before it can show.
  if (!text) return null;
  // While the telephones ring this is false and the footer holds no buttons. Both kinds of failure
  // offer the same two.
  const hasFailed = status === "TERMINATED" || status === "CANCELLED";
  return (
    <Dialog
      title={`Case ${id}`}
      hideTitle
      className={classes.dialog}
      footer={
        hasFailed && (
          <>
            <Button danger type="primary" onClick={() => dispatch(InitiateFollowupCall(call))}>
              Call Again
            </Button>
            <Button type="primary" onClick={() => dispatch(CancelFollowupCall(call))}>
              Cancel
            </Button>
          </>
        )
      }
    >
      <CaseID>Case {id}</CaseID>
      <PatientInfoHeader>
        <CasePatientBanner call={call} dispatch={dispatch} />
      </PatientInfoHeader>
      <div role="status" className={classes.state}>
        <MaterialIcon name="ring_volume" />
        <p>{text}</p>
      </div>
    </Dialog>
  );
}

/**
 * Follows the order of the call: the specialist's telephone rings first, then the referrer's.
 */
function textOf(status: FollowupCallStatus | null | undefined, { doctor, practice }: OpenCase): ReactNode {
  // Shared by the messages that name the other side.
  const referrer = (
    <>
      <b>{doctor?.name}</b> at <b>{practice}</b>
    </>
  );
  switch (status) {
    case "DIALING":
      return (
        <>
          Your phone should ring shortly. Please be ready to answer the call
          <br />
          and be connected to {referrer}.
        </>
      );
    case "DIALING_CALLER":
      return (
        <>
          Please stay on the line while we connect you to
          <br />
          {referrer}.
        </>
      );
    // The two failures differ in who did not pick up: here the referrer, in CANCELLED the
    // specialist.
    case "TERMINATED":
      return (
        <>
          {referrer}
          <br /> did not answer the call.
        </>
      );
    case "CANCELLED":
      return (
        <>
          You did not answer the call.
          <br />
          Please try again and be ready to answer the call.
        </>
      );
    // Covers a missing status as well as any other one, and so hides the dialog.
    default:
      return null;
  }
}
