/*
 * Renders the referrer's side of a case: the request, which folds its form, recording and files
 * away, and the later questions, which are shown whole. Both hand their text and form to Asked and
 * their attachments to EntryFiles, so they differ mainly in header, folding and the recording. The
 * only state is whether the request is open.
 */
import { type ReactElement, useState } from "react";
import type { CaseRecord } from "../../records/cases/CaseRecord";
import { FormTemplateLayout } from "../ReportPreview/FormTemplateLayout";
import { AttachedFiles } from "./AttachedFiles";
import { Bubble } from "./Bubble";
import classes from "./ConversationList.module.css";
import type { AttachedFile, ConversationEntry } from "./conversation";
import { patientOf } from "./patientOf";
import { Recording } from "./Recording";
import { CaseAuthors, ReferrerInfo } from "./ReferrerInfo";

type RequestBubbleProps = {
  call: CaseRecord;
  entry: ConversationEntry;
  isSelected: boolean;
  canCopy?: boolean;
  showUnreadLabel?: boolean;
  hideRecording?: boolean;
  onOpenFile: (file: AttachedFile) => void;
};

/** The request that made the case. */
export function RequestBubble(props: RequestBubbleProps): ReactElement {
  const { call, entry, isSelected, canCopy, hideRecording } = props;
  const [open, setOpen] = useState(false);
  // Either part may be missing: "Cardiology" and "City" give "Cardiology at City", one alone
  // stands without "at", and neither gives an empty string.
  const service = [call.department, call.hospital].filter(Boolean).join(" at ");
  return (
    <Bubble
      header={<CaseAuthors call={call} />}
      date={entry.dateCreated}
      open={open}
      onToggle={() => setOpen(!open)}
      isSelected={isSelected}
      canCopy={open && canCopy}
      text={
        <>
          <p>
            Created a case for patient {patientOf(call)}. Case sent to {service}.
          </p>
          {open && <Asked entry={entry} />}
        </>
      }
    >
      {open && (
        <>
          <Recording call={call} hideRecording={hideRecording} />
          <EntryFiles {...props} ofRequest />
        </>
      )}
    </Bubble>
  );
}

/** What the referrer asked later; nothing of it is hidden. */
export function QuestionBubble(props: RequestBubbleProps): ReactElement {
  const { call, entry, isSelected, canCopy } = props;
  // An entry that names no user, by null or undefined, is taken to come from the case's doctor.
  const user = entry.user ?? call.doctor;
  return (
    <Bubble
      header={<ReferrerInfo user={user} address={user?.practice?.address} />}
      date={entry.dateCreated}
      isSelected={isSelected}
      canCopy={canCopy}
      text={<Asked entry={entry} />}
    >
      <EntryFiles {...props} />
    </Bubble>
  );
}

/**
 * Null or undefined fieldValues leave the form out, but an empty list is truthy and still renders
 * the layout.
 */
function Asked({ entry: { question, template, fieldValues } }: { entry: ConversationEntry }): ReactElement {
  return (
    <>
      {question && <p className={classes.written}>{question}</p>}
      {fieldValues && <FormTemplateLayout template={template} fieldValues={fieldValues} />}
    </>
  );
}

/**
 * Only RequestBubble sets ofRequest; for a later question it stays undefined.
 */
type EntryFilesProps = RequestBubbleProps & { ofRequest?: boolean };

/**
 * The folder is the case's own even for files of a later question, because an entry carries files
 * but no folder.
 */
function EntryFiles({ call, entry, ofRequest, showUnreadLabel, onOpenFile }: EntryFilesProps): ReactElement {
  return (
    <AttachedFiles
      folderId={call.folder?.id}
      files={entry.files}
      ofRequest={ofRequest}
      showUnreadLabel={showUnreadLabel}
      onOpen={onOpenFile}
    />
  );
}
