import { Fragment, type ReactElement, type ReactNode, useEffect, useRef, useState } from "react";
import logo from "../../../../images/logo.svg";
import type { CaseRecord } from "../../records/cases/CaseRecord";
import { isSameId } from "../../reducers/caseRows";
import type { Dispatch } from "../../utils/store/buildActions";
import { FilesLightbox } from "../files/FilesLightbox";
import { PlainModal } from "../PlainModal";
import { generateReportPages, ReportPreview } from "../ReportPreview";
import { BarButton } from "../ReportPreview/BarButton";
import classes from "./ConversationList.module.css";
import { type AttachedFile, type ConversationEntry, conversationOf } from "./conversation";
import { ExternalEmailBoxes } from "./ExternalEmailBoxes";
import { FixedHeightScroller } from "./FixedHeightScroller";
import { filesOf } from "./imageDetails";
import { QuestionnaireItems } from "./QuestionnaireItems";
import type { Author } from "./ReferrerInfo";
import { ReplyBubble } from "./ReplyBubble";
import { QuestionBubble, RequestBubble } from "./RequestBubble";

export { FixedHeightScroller } from "./FixedHeightScroller";
export { FileList, FileThumbnail } from "./fileTiles";
export { imageDetails } from "./imageDetails";

type ConversationListProps = {
  call: CaseRecord;
  dispatch: Dispatch;
  /** Writes the reply that has no author yet. */
  me?: Author;
  canCopy?: boolean;
  /** Also what the specialist has not sent yet. */
  includeDraft?: boolean;
  /** Shows a page of the report; without it the list has a dialog for that. */
  onSelect?: (page: number) => void;
  /** The page that is shown: its part of the conversation is marked and brought into view. */
  selectedPage?: number;
  /** The reader opened a file. */
  onSelectFile?: (entry: ConversationEntry, file: AttachedFile) => void;
  showUnreadLabel?: boolean;
  /** Say nothing of a recording that is still to come. */
  hideRecording?: boolean;
  /** Above the conversation, scrolling with it. */
  header?: ReactNode;
};

/** The whole history of a case, the newest at its end. */
export function ConversationList(props: ConversationListProps): ReactElement {
  // What was opened of one case says nothing of another.
  return <Timeline key={props.call.id} {...props} />;
}

/** Of the selected part from the upper edge, in pixels. */
const DISTANCE = 20;

function Timeline(props: ConversationListProps): ReactElement {
  const { call, dispatch, me, includeDraft, onSelect, selectedPage, onSelectFile, header, ...shown } = props;
  const [selected, setSelected] = useState({ page: selectedPage, askedFor: selectedPage });
  // Another page is asked for from outside; until then the reader's own choice counts.
  if (selected.askedFor !== selectedPage) setSelected({ page: selectedPage, askedFor: selectedPage });
  const [fileIndex, setFileIndex] = useState(-1);
  const list = useRef<HTMLOListElement>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the reader's own choice is in view already
  useEffect(() => {
    const item = list.current?.querySelector<HTMLElement>(":scope > [aria-current]");
    if (item?.offsetParent) item.offsetParent.scrollTop = item.offsetTop - DISTANCE;
  }, [selectedPage]);

  const { exchanges, requestPage } = conversationOf(call, includeDraft);
  const files = filesOf(call, exchanges);
  const { page } = selected;

  function selectPage(next: number | undefined): void {
    setSelected({ ...selected, page: next });
    if (next !== undefined) onSelect?.(next);
  }

  /** Of the files that were sent to the specialist, whoever shows the list wants to know which were read. */
  function openFile(file: AttachedFile, entry?: ConversationEntry): void {
    if (entry) onSelectFile?.(entry, file);
    setFileIndex(files.findIndex(({ id }) => isSameId(id, file.id)));
  }

  function moveFile(step: 1 | -1): void {
    const next = Math.min(Math.max(fileIndex + step, 0), files.length - 1);
    setFileIndex(next);
    const moved = files[next];
    if (moved) onSelectFile?.(moved.question, moved.file);
  }

  return (
    <>
      <FixedHeightScroller scrollTop={Number.POSITIVE_INFINITY}>
        {header}
        <ConversationHeader call={call} />
        <ol ref={list} className={classes.list}>
          {call.subType === "PatientQuestionnaire" && (
            <QuestionnaireItems call={call} {...shown} onOpenFile={openFile} />
          )}
          {exchanges.map(({ entry, isAsked, reply }, index) => {
            const Request = index === 0 ? RequestBubble : QuestionBubble;
            return (
              // biome-ignore lint/suspicious/noArrayIndexKey: entries are only added, at the end
              <Fragment key={index}>
                {isAsked && (
                  <Request
                    call={call}
                    entry={entry}
                    isSelected={page === requestPage}
                    {...shown}
                    onOpenFile={(file) => openFile(file, entry)}
                  />
                )}
                {reply && (
                  <ReplyBubble
                    reply={reply}
                    question={entry.question}
                    me={me}
                    isSelected={page === reply.page}
                    canCopy={shown.canCopy}
                    onOpenFile={openFile}
                    onOpenReport={() => selectPage(reply.page)}
                  />
                )}
              </Fragment>
            );
          })}
          {call.isExternalHospital && <ExternalEmailBoxes call={call} dispatch={dispatch} />}
        </ol>
      </FixedHeightScroller>
      <FilesLightbox items={files} index={fileIndex} onMove={moveFile} onClose={() => setFileIndex(-1)} />
      {page !== undefined && !onSelect && (
        <PlainModal
          title={`Report of case ${call.id}`}
          report={call}
          closeBtn={false}
          onHide={() => selectPage(undefined)}
        >
          <ReportPreview
            call={call}
            dispatch={dispatch}
            pages={generateReportPages(call, includeDraft)}
            includeDraft={includeDraft}
            hidePageIndicator
            currentPage={page}
          >
            <BarButton icon="close" title="Close report dialog" onClick={() => selectPage(undefined)} />
          </ReportPreview>
        </PlainModal>
      )}
    </>
  );
}

function ConversationHeader({ call }: { call: CaseRecord }): ReactElement {
  return (
    <header className={classes.heading}>
      <img src={logo} alt="LOGO" />
      <h2>Conversation history</h2>
      <span>Case ID: {call.id}</span>
    </header>
  );
}
