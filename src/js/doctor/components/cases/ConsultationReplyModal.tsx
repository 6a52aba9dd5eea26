/*
 * Puts the reply form into a dialog, under the patient's banner and a report that can be unfolded.
 * The record from the store is turned into a plain object once and shared by the banner, the
 * report and the form. Sending starts at the footer's button, runs through the form's own checks
 * and leaves by `onSubmit`. Closing goes through `useUnsentReply`, which the form keeps informed
 * of what has been written.
 */
import { Button } from "antd";
import { type ReactElement, useId, useMemo, useState } from "react";
import { Dialog } from "../../../common/components/dialogs/Dialog";
import { DialogTitle } from "../../../common/components/dialogs/DialogTitle";
import { CasePatientBanner } from "../../../common/components/patients/CasePatientBanner";
import { PatientInfoHeader } from "../../../common/components/patients/PatientInfoHeader";
import { ReportPreview } from "../../../common/components/ReportPreview";
import { useAnomaliesAlert } from "../../../common/components/ReportPreview/useAnomaliesAlert";
import type { RepliedCase } from "../../../common/reducers/messageList";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { type Persistent, plain } from "../../../common/utils/store/persistent";
import { useUnsentReply } from "../../../common/utils/typing/useUnsentReply";
import type { CaseReply } from "../../actions/MessageListActions/replies";
import { ConsultationReplyForm } from "./ConsultationReplyForm";
import classes from "./ConsultationReplyModal.module.css";

type ConsultationReplyModalProps = {
  call: Persistent<RepliedCase>;
  busy: boolean;
  dispatch: Dispatch;
  onCancel: () => void;
  onSubmit: (reply: CaseReply) => void;
};

/** Answers a specialist's report, which can be read again meanwhile. */
export function ConsultationReplyModal({
  call: answered,
  busy,
  dispatch,
  onCancel,
  onSubmit,
}: ConsultationReplyModalProps): ReactElement {
  // Converted once per record: a new object on each render would look like a changed case to
  // effects that depend on it.
  const call = useMemo(() => plain<RepliedCase>(answered), [answered]);
  // The report is folded at first and mounted only while unfolded. Folding it leaves the form and
  // its text untouched, as they stand beside it.
  const [showsReport, setShowsReport] = useState(false);
  // Ties the footer's Send button, which stands outside the form, to it. Passing it on also makes
  // the form leave out its own Send button.
  const formId = useId();
  useAnomaliesAlert(call, dispatch);
  // `close` takes the place of `onCancel` in the title, the footer and the dismissal: calling
  // `onCancel` directly there would pass over an unsent reply.
  const { close, onWritten } = useUnsentReply(call.id, onCancel);
  // While a reply is on its way, the dialog can't be dismissed and both footer buttons are
  // disabled.
  return (
    <Dialog
      size="lg"
      top
      title={<DialogTitle onClose={close}>Reply to specialist report (Case: {call.id})</DialogTitle>}
      onDismiss={busy ? undefined : close}
      footer={
        <>
          <Button danger disabled={busy} onClick={close}>
            Cancel
          </Button>
          <Button type="primary" htmlType="submit" form={formId} disabled={busy}>
            {busy ? "Please wait..." : "Send"}
          </Button>
        </>
      }
    >
      <PatientInfoHeader>
        <CasePatientBanner call={call} dispatch={dispatch} />
      </PatientInfoHeader>
      <Button
        size="small"
        className={classes.toggle}
        aria-expanded={showsReport}
        icon={<i className={`fa fa-chevron-${showsReport ? "up" : "down"}`} aria-hidden="true" />}
        onClick={() => setShowsReport(!showsReport)}
      >
        {showsReport ? "Hide" : "Show"} report
      </Button>
      {showsReport && (
        <div className={classes.report}>
          <ReportPreview call={call} dispatch={dispatch} />
        </div>
      )}
      <ConsultationReplyForm
        id={formId}
        call={call}
        busy={busy}
        dispatch={dispatch}
        onSubmit={onSubmit}
        onWritten={onWritten}
      />
    </Dialog>
  );
}
