/*
 * Collects a reply to a report, as text and attached files, and hands it to `onSubmit`. The text
 * lives in the DOM field and is copied to `noteReply` at each change, while the files live in the
 * store: they come in on `call` and change only through dispatched actions. The owner hears
 * through `onWritten` whether there is text or a file to lose. On submit, dictation is settled
 * first, then the field is validated, and only then is the reply built.
 */
import { Button } from "antd";
import { type FormEvent, type ReactElement, useEffect, useRef } from "react";
import { ImageActions } from "../../../common/actions/ImageActions";
import { finishDictation } from "../../../common/actions/UserActions/writeTranscript";
import { FileList, FileThumbnail } from "../../../common/components/ConversationList/fileTiles";
import { MaterialIcon } from "../../../common/components/controls/MaterialIcon";
import type { PatientFileRecord } from "../../../common/records/files/PatientFolderRecord";
import type { RepliedCase } from "../../../common/reducers/messageList";
import { ACCEPT_LISTS, MODE_GALLERY } from "../../../common/utils/files/captureModes";
import { chooseFiles } from "../../../common/utils/files/chooseFiles";
import { patientFileThumbnail } from "../../../common/utils/files/fileAddresses";
import { keysOf } from "../../../common/utils/screen/keysOf";
import { useIsShown } from "../../../common/utils/screen/useIsShown";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { handleFormValidation } from "../../../common/utils/typing/handleFormValidation";
import { MessageListActions } from "../../actions/MessageListActions";
import type { CaseReply } from "../../actions/MessageListActions/replies";
import { forgetReply, noteReply } from "../../utils/typedReplies";
import classes from "./ConsultationReplyForm.module.css";

const { AttachFileToConsultationReply, RemoveAttachedFileFromConsultationReply } = MessageListActions.Actions;

/**
 * Serves both as the placeholder and as the field's accessible name.
 */
const PROMPT = "Please only add further clinical information or images in reply";

type ConsultationReplyFormProps = {
  /** The form belongs to it: another case needs a form of its own. */
  call: RepliedCase;
  busy?: boolean;
  dispatch: Dispatch;
  onSubmit: (reply: CaseReply) => void;
  /** Hears whether there is something that its owner must not lose: see `useUnsentReply`. */
  onWritten: (isWritten: boolean) => void;
  /** For an owner whose own button sends the reply. */
  id?: string;
  onFocus?: () => void;
  onBlur?: () => void;
};

/** What the referrer answers to a specialist's report. */
export function ConsultationReplyForm(props: ConsultationReplyFormProps): ReactElement {
  const { call, busy, dispatch, onSubmit, onWritten, id, onFocus, onBlur } = props;
  const { attachFiles = [] } = call;
  // React keys made from the files' ids, since positions shift as soon as one file is removed.
  const fileKeys = keysOf(attachFiles.map((file) => file.id));
  // The field is uncontrolled: `defaultValue` fills it once, and after that its text is read
  // through this ref. A later change of `call.typedReply` doesn't alter what is on the screen.
  const text = useRef<HTMLTextAreaElement>(null);
  const isShown = useIsShown();
  // At mount the field holds the reply typed earlier, if there is one, and that is what gets
  // noted. The note is dropped when the form goes or turns to another case.
  useEffect(() => {
    noteReply(call.id, text.current?.value ?? "");
    return () => forgetReply(call.id);
  }, [call.id]);
  const hasFiles = attachFiles.length > 0;
  // Reports at mount, which covers a reply typed earlier, and again when the first file comes or
  // the last one goes. An owner does well to pass a stable `onWritten`, as a new function makes
  // this run again.
  useEffect(() => onWritten(hasFiles || Boolean(text.current?.value.trim())), [hasFiles, onWritten]);

  // The text is noted just as typed, but blanks alone don't count as written: "  " reports false
  // without a file and true with one.
  function take(typed: string): void {
    noteReply(call.id, typed);
    onWritten(hasFiles || Boolean(typed.trim()));
  }

  /** Meanwhile another patient's case may have taken the screen. */
  function attach(chosen: (PatientFileRecord | Blob)[]): void {
    if (!isShown()) return;
    for (const file of chosen) dispatch(AttachFileToConsultationReply(file));
  }
  async function attachFromDevice(): Promise<void> {
    attach(await chooseFiles(ACCEPT_LISTS[MODE_GALLERY], { multiple: false }));
  }
  function attachFromLibrary(): void {
    // Opens the library to choose from. Its callback may bring no list, which counts as no files;
    // what it brings passes the same check in `attach` as a file from the device.
    dispatch(
      ImageActions.Actions.ShowImagesModal({
        nhsNumber: call.patient?.nhsNumber,
        returnImages: true,
        callback: (files) => attach((files ?? []) as PatientFileRecord[]),
      }),
    );
  }
  async function submit(event: FormEvent): Promise<void> {
    // Must come before the first `await`: after it, the browser would already have submitted the
    // form itself.
    event.preventDefault();
    // Goes no further if dictation isn't settled, or if the form was unmounted during the wait and
    // the ref is empty.
    if (!(await finishDictation(dispatch, () => true)) || !text.current) return;
    // Blanks are no answer.
    if (!text.current.value.trim()) text.current.value = "";
    // `required` would accept a field of blanks; emptied just above, it fails here. `busy` matters
    // too, since a form can also be submitted without its button.
    if (!handleFormValidation(event) || busy) return;
    // The text travels as a JSON list with one entry: a reply of Yes becomes ["Yes"].
    const questions = JSON.stringify([text.current.value]);
    onSubmit({ id: call.id, questions, fileIds: attachFiles.map((file) => file.id) });
  }

  // With an `id` the form draws no Send button. A button elsewhere names that id in its `form`
  // attribute, and both ways end in `submit`.
  return (
    <form id={id} data-files tabIndex={-1} className={classes.form} onSubmit={submit}>
      {/* Nobody is texted about a patient who has died since the report. */}
      {call.sendReportToPatientViaSms && !call.patient?.patientRecord?.dateOfDeath && (
        <p className={classes.note}>The patient can read this, too: a text message tells them of the answer.</p>
      )}
      <div className={classes.box}>
        <textarea
          ref={text}
          defaultValue={call.typedReply}
          onChange={({ target }) => take(target.value)}
          rows={3}
          required
          placeholder={PROMPT}
          aria-label={PROMPT}
          onFocus={() => onFocus?.()}
          onBlur={() => onBlur?.()}
        />
        <div className={classes.buttons}>
          <Button
            type="link"
            size="large"
            title="Attach a file from this device"
            aria-label="Attach a file from this device"
            icon={<MaterialIcon name="photo_camera" />}
            onClick={attachFromDevice}
          />
          <Button
            type="link"
            size="large"
            title="Attach from My Files"
            aria-label="Attach from My Files"
            icon={<MaterialIcon name="photo_library" />}
            onClick={attachFromLibrary}
          />
          {!id && (
            <Button
              type="link"
              size="large"
              htmlType="submit"
              disabled={busy}
              title="Send"
              aria-label="Send"
              icon={<i className={`fa ${busy ? "fa-hourglass-half" : "fa-paper-plane"}`} aria-hidden="true" />}
            />
          )}
        </div>
      </div>
      {attachFiles.length > 0 && (
        <FileList>
          {attachFiles.map((file, index) => (
            <FileThumbnail
              key={fileKeys[index]}
              file={file}
              thumbnailSrc={patientFileThumbnail(call.folder?.id, file, 160)}
              onRemove={() => dispatch(RemoveAttachedFileFromConsultationReply(index))}
            />
          ))}
        </FileList>
      )}
    </form>
  );
}
