/*
 * Joins the comment dialog to the store for one case. The persistent record is turned into a plain
 * object for the dialog, and every change made there goes out as an action carrying the case's id.
 */
import { type ReactElement, useMemo } from "react";
import type { CaseRecord } from "../../common/records/cases/CaseRecord";
import type { Dispatch } from "../../common/utils/store/buildActions";
import { type Persistent, plain } from "../../common/utils/store/persistent";
import { chosenFiles } from "../actions/chosenFiles";
import { LiveCallActions } from "../actions/LiveCallActions";
import { ConsultationCommentModal } from "../components/ConsultationCommentModal";

const { AttachOutcomeFile, CancelCommentOutcome, RemoveOutcomeFile, UpdateOutcomeComment } = LiveCallActions.Actions;

type CommentedCaseProps = { commented: Persistent<CaseRecord>; busy: boolean; dispatch: Dispatch };

/** The case that the referrer adds a comment and files to. */
export function CommentedCase({ commented, busy, dispatch }: CommentedCaseProps): ReactElement {
  // Converted again only when the record changes, so the dialog keeps getting the same object in
  // between.
  const call = useMemo(() => plain<CaseRecord>(commented), [commented]);
  const { id, patient } = call;

  async function linkFile(): Promise<void> {
    // The choice may come back with nothing, and then no action follows. Of several files the
    // first is used.
    const [fileId] = (await chosenFiles({ dispatch }, patient?.nhsNumber)) ?? [];
    if (fileId) dispatch(AttachOutcomeFile({ id, fileId }));
  }
  return (
    <ConsultationCommentModal
      call={call}
      busy={busy}
      dispatch={dispatch}
      onClose={() => dispatch(CancelCommentOutcome())}
      editing={{
        onSave: (comment, stored) => dispatch(UpdateOutcomeComment({ id, comment, stored })),
        // The same action as for a linked file, but with the file itself in place of a stored
        // file's id.
        onAttachFile: (file) => dispatch(AttachOutcomeFile({ id, file })),
        onLinkFile: linkFile,
        onRemoveFile: (fileId) => dispatch(RemoveOutcomeFile({ id, fileId })),
      }}
    />
  );
}
