/*
 * Renders one reply of a conversation as a foldable bubble. The outcome, its date and the UBRN
 * number show even while it is folded; the filled-in form, the attached files and the ways to copy
 * or to open the report come only once it is open. Whether it is open is kept here, while
 * selection, files and the report are left to the parent through the props.
 */
import { type ReactElement, useState } from "react";
import { FormTemplateLayout } from "../ReportPreview/FormTemplateLayout";
import { outcomeText } from "../ReportPreview/SpecialistReport";
import { AttachedFiles } from "./AttachedFiles";
import { Bubble } from "./Bubble";
import classes from "./ConversationList.module.css";
import type { AttachedFile, ConversationReply } from "./conversation";
import { type Author, ReferrerInfo } from "./ReferrerInfo";

type ReplyBubbleProps = {
  reply: ConversationReply;
  /** What it answers. */
  question?: string;
  /** Whoever writes a reply that has no author yet. */
  me?: Author;
  isSelected: boolean;
  canCopy?: boolean;
  onOpenFile: (file: AttachedFile) => void;
  /**
   * Passed on only when reply.page is 0 or more, since -1 means that no page of the report was
   * made of this reply.
   */
  onOpenReport: () => void;
};

/** What a specialist answered. */
export function ReplyBubble(props: ReplyBubbleProps): ReactElement {
  const { reply, question, me, isSelected, canCopy, onOpenFile, onOpenReport } = props;
  const [open, setOpen] = useState(false);
  // With an addendumDate the question is printed inside this bubble: conversationOf does not count
  // an "Adding addendum to case report" entry as asked, so no bubble of its own would show that
  // text.
  const { outcome, outcomeDate, redirectedDepartment, addendumDate, ubrn, template, fieldValues } = reply;
  return (
    <Bubble
      header={<ReferrerInfo user={reply.user ?? me} place={reply.company} />}
      date={reply.dateCreated}
      open={open}
      onToggle={() => setOpen(!open)}
      isReply
      isSelected={isSelected}
      canCopy={open && canCopy}
      onOpenReport={open && reply.page >= 0 ? onOpenReport : undefined}
      text={
        <>
          {addendumDate && question && <p className={classes.written}>{question}</p>}
          {(outcome || redirectedDepartment) && <p>Outcome: {outcomeText(reply)}</p>}
          {outcomeDate && (
            <p>
              {outcome?.dateLabel || "Date"}: {outcomeDate}
            </p>
          )}
          {ubrn && <p>UBRN Number: {ubrn}</p>}
          {open && <FormTemplateLayout template={template} fieldValues={fieldValues} />}
        </>
      }
    >
      {open && <AttachedFiles folderId={reply.folder?.id} files={reply.files} onOpen={onOpenFile} />}
    </Bubble>
  );
}
