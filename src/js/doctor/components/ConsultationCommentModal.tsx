import { Button } from "antd";
import { type ChangeEvent, type ReactElement, useId, useRef, useState } from "react";
import { finishDictation } from "../../common/actions/UserActions/writeTranscript";
import { LabelledField } from "../../common/components/controls/LabelledField";
import { Dialog } from "../../common/components/dialogs/Dialog";
import { DialogTitle } from "../../common/components/dialogs/DialogTitle";
import { CasePatientBanner } from "../../common/components/patients/CasePatientBanner";
import { PatientInfoHeader } from "../../common/components/patients/PatientInfoHeader";
import type { CaseRecord } from "../../common/records/cases/CaseRecord";
import type { Dispatch } from "../../common/utils/store/buildActions";
import { useUnsavedWork } from "../../common/utils/typing/useUnsavedWork";
import classes from "./ConsultationCommentModal.module.css";
import { CommentFiles, type FileChanges } from "./files/CommentFiles";

type ConsultationCommentModalProps = {
  /** The dialog belongs to it: another case needs a dialog of its own. */
  call: CaseRecord;
  busy: boolean;
  dispatch: Dispatch;
  onClose: () => void;
  /** Only who has sent the case can add to it. */
  editing?: FileChanges & { onSave: (comment: string, stored: string) => void };
};

/** The referrer can add to a case until it is answered, and again when the outcome asks for more. */
function isOpenForComment({ summary }: CaseRecord): boolean {
  return summary === null || summary?.outcomeStatus === "Expected";
}

/** What the referrer has added to a case after sending it. */
export function ConsultationCommentModal(props: ConsultationCommentModalProps): ReactElement {
  const { call, busy, dispatch, onClose } = props;
  // Every file brings a new record: whatever that says, what is being typed stays.
  const [isOpen] = useState(() => isOpenForComment(call));
  const editing = isOpen ? props.editing : undefined;
  const text = useRef<HTMLTextAreaElement>(null);
  /** What it held before the first key. The record may say something else by now. */
  const stored = useRef<string>(undefined);
  const adviceId = useId();
  const [isChanged, setIsChanged] = useState(false);
  const loss = "Your comment has not been saved.";
  const close = useUnsavedWork(onClose, isChanged && { name: `comment ${call.id}`, loss });

  async function finish(): Promise<void> {
    if (!editing) {
      onClose();
      return;
    }
    if (!(await finishDictation(dispatch, () => true)) || !text.current) return;
    const { value } = text.current;
    editing.onSave(value, stored.current ?? value);
  }
  function noteEdit({ target }: ChangeEvent<HTMLTextAreaElement>): void {
    stored.current ??= target.defaultValue;
    setIsChanged(target.value !== stored.current);
  }
  return (
    <Dialog
      size="lg"
      top
      title={<DialogTitle onClose={close}>Consultation {call.id} - Comment and Attachments</DialogTitle>}
      onDismiss={busy ? undefined : close}
      footer={
        <Button type="primary" disabled={busy} onClick={finish}>
          {busy ? "Please wait..." : "Done"}
        </Button>
      }
    >
      <PatientInfoHeader>
        <CasePatientBanner call={{ patient: call.patient }} dispatch={dispatch} />
      </PatientInfoHeader>
      <div className={classes.body}>
        {editing && (
          <p id={adviceId} className={classes.advice}>
            {call.replyable
              ? "What you add here stays with the case: to reach the specialists, please reply to the report."
              : "What you add here stays with the case: the specialists are not told of it."}
          </p>
        )}
        {editing ? (
          <LabelledField label="Clinical Information">
            {(id) => (
              <textarea
                id={id}
                ref={text}
                aria-describedby={adviceId}
                rows={5}
                className={classes.text}
                defaultValue={call.requesterComment}
                onChange={noteEdit}
              />
            )}
          </LabelledField>
        ) : (
          <section>
            <h2 className="part-heading">Clinical Information</h2>
            <p className={`${classes.comment} selectable-text`}>{call.requesterComment || "N/A"}</p>
          </section>
        )}
        {!call.masked && <CommentFiles call={call} dispatch={dispatch} changes={editing} />}
      </div>
    </Dialog>
  );
}
