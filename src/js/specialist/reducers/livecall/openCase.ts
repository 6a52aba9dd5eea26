/*
 * Keeps the open case of the live call slice up to date while the specialist reads it and writes
 * the report. The reactions go through change, which does nothing when no case is open. What the
 * server must hear of goes through edit instead, which also raises a counter. SavedDraft later
 * compares that counter with the one of the saved copy, to tell whether something was typed in the
 * meantime. Answers take the longest path: editDraft, changeDraft, withAnswers and then withAnswer
 * for one field at a time.
 */
import { List } from "immutable";
import type { DraftSummary } from "../../../common/records/cases/CaseRecord";
import type { FieldValue } from "../../../common/records/forms/ReferralForm";
import type { Id } from "../../../common/records/people/UserRecord";
import { isSameId } from "../../../common/reducers/caseRows";
import type { Reactions } from "../../../common/utils/store/createReducer";
import { mapOf, type Persistent, patch, persist } from "../../../common/utils/store/persistent";
import type { LiveCallActions } from "../../actions/LiveCallActions";
import type { FieldChange } from "../../actions/LiveCallActions/report";
import { isAnswerable } from "./arrival";
import type { OpenCase, ReferenceOption, SpecialistLiveCallSlice } from "./LiveCallState";

type State = SpecialistLiveCallSlice;
type Call = Persistent<OpenCase>;
type Draft = Persistent<DraftSummary>;

/**
 * A callback that returns the call it was given leaves the state the very same object, since
 * setting an identical value in an Immutable map changes nothing. Reactions that turn out not to
 * apply rely on this.
 */
function change(state: State, changed: (call: Call) => Call): State {
  const call = state.get("call");
  return call ? state.set("call", changed(call)) : state;
}

/** A change that the server has to be told of. */
function edit(state: State, edited: (call: Call) => Call): State {
  // The count is raised even if the edit left the case as it was. A case without a count starts
  // from 0, so its first edit is number 1.
  return change(state, (call) => patch(edited(call), { hasUnsavedEdits: true, edits: (call.get("edits") ?? 0) + 1 }));
}

/**
 * A case without a draft gets an empty one first, so callers can set values on it without
 * checking.
 */
function changeDraft(call: Call, changed: (draft: Draft) => Draft): Call {
  return call.set("draftSummary", changed(call.get("draftSummary") ?? (mapOf<DraftSummary>({}) as Draft)));
}

function editDraft(state: State, edited: (draft: Draft) => Draft): State {
  return edit(state, (call) => changeDraft(call, edited));
}

/**
 * Takes the answers in order, so a later one in the same array replaces an earlier one to the same
 * field.
 */
function withAnswers(draft: Draft, answers: FieldChange[]): Draft {
  let entries: List<Persistent<FieldValue>> = draft.get("fieldValues") ?? List();
  for (const { field, value, valueField } of answers) {
    // With valueField "textValue" the answer "new" is stored as both value and textValue. Without
    // a valueField the spread adds nothing.
    entries = withAnswer(entries, persist({ field, value, ...(valueField && { [valueField]: value }) }));
  }
  return draft.set("fieldValues", entries);
}

const answering = (state: State, previewing: boolean): State =>
  change(state, (call) => patch(call, { responding: true, previewing }));

/**
 * Overwrites the entries that answer the same field where they stand, or appends the answer if
 * there are none. The match runs one way: an entry of field 7, copied from field 1, is replaced by
 * an answer to field 1, but an entry of field 1 is not replaced by an answer to field 7.
 */
function withAnswer(
  entries: List<Persistent<FieldValue>>,
  answer: Persistent<FieldValue>,
): List<Persistent<FieldValue>> {
  const id = answer.get("field").get("id");
  // A field that was copied keeps the answers that were given to its original.
  const isAnswered = (entry: Persistent<FieldValue>): boolean => {
    const originalId = entry.get("field").get("originalFieldId");
    return isSameId(entry.get("field").get("id"), id) || Boolean(originalId && isSameId(originalId, id));
  };
  if (!entries.some(isAnswered)) return entries.push(answer);
  // The merge is shallow: the entry takes over the new field and value, and keeps keys that the
  // answer does not have.
  return entries.map((entry) => (isAnswered(entry) ? (entry.merge(answer) as typeof entry) : entry));
}

/**
 * Replaces the whole record with one that has only a status, so nothing else kept in it would
 * outlast the next step. A null status removes the record. None of this counts as an edit.
 */
function refer(state: State, status: NonNullable<OpenCase["ersReferral"]>["status"] | null): State {
  return change(state, (call) => call.set("ersReferral", status && mapOf({ status })));
}

/** Nothing of it is to be saved any more. */
function withoutDraft(call: Call): Call {
  // Only the answers and the outcome are emptied; the rest of the draft stays, and a case without
  // a draft does not get one.
  const draft = call.get("draftSummary");
  return patch(call, {
    released: true,
    hasUnsavedEdits: false,
    draftSummary: draft && patch(draft, { fieldValues: List(), outcome: null }),
  });
}

/**
 * The id is compared because another case may be open by the time the submission is through, and
 * that one must keep its unsaved edits.
 */
function submitted(state: State, id: Id): State {
  return change(state, (call) =>
    isSameId(call.get("id"), id) ? patch(call, { submitted: true, hasUnsavedEdits: false }) : call,
  );
}

function withReadFile(call: Call, { questionId, fileId }: { questionId: Id; fileId: Id }): Call {
  const index = call.getIn(["request", "question"])?.findIndex((one) => isSameId(one.get("id"), questionId)) ?? -1;
  const files = call.getIn(["request", "question", index, "files"]);
  const marked = files?.map((file) => (isSameId(file.get("id"), fileId) ? file.set("read", true) : file));
  const unread = call.getIn(["folder", "unreadFileIds"])?.filterNot((id) => isSameId(id, fileId));
  // A file's state is kept twice, as a flag on the file and as an id in the folder's unread list.
  // Each is written only if its list was found, because setIn would otherwise create the missing
  // path.
  const read = marked ? call.setIn(["request", "question", index, "files"], marked) : call;
  return unread ? read.setIn(["folder", "unreadFileIds"], unread) : read;
}

/** Several searches find the same document. */
function withReferenceOptions(call: Call, found: ReferenceOption[]): Call {
  const known = call.get("referencesOption") ?? List();
  // Older copies give way to the newly found ones, which go to the end: with 1 and 2 known,
  // finding 2 and 3 gives 1, 2, 3, but finding 1 and 3 gives 2, 1, 3.
  const others = known.filterNot((option) => found.some(({ id }) => isSameId(id, option.get("id"))));
  return call.set("referencesOption", others.concat(persist(found)));
}

/** The case that is shown: its files, and the report that the specialist writes on it. */
export const openCaseReactions: Reactions<State, typeof LiveCallActions> = {
  SelectedFile: (state, folder) =>
    change(state, (call) => patch(call, { folder: persist(folder), showLightbox: true })),
  DeselectedFile: (state, folder) =>
    change(state, (call) => patch(call, { folder: persist(folder), showLightbox: false })),
  RefreshedFolder: (state, folder) =>
    change(state, (call) => {
      // The server may not have heard yet which one is open here.
      const specialistSelectedFileId = call.get("folder")?.get("specialistSelectedFileId");
      // Standing after the spread, the selection made here overrides the served one, even when
      // nothing is selected.
      return call.set("folder", persist({ ...folder, specialistSelectedFileId }));
    }),
  // Uploading and deleting both deliver the folder as it is afterwards, so it is replaced whole
  // rather than changed file by file.
  UploadedFile: (state, folder) => change(state, (call) => call.set("draftSpecialistFolder", persist(folder))),
  DeletedFile: (state, folder) => change(state, (call) => call.set("draftSpecialistFolder", persist(folder))),
  MarkConversationQuestionFileAsRead: (state, file) => change(state, (call) => withReadFile(call, file)),

  Responding: (state) =>
    change(state, (call) => patch(call, { responding: isAnswerable(call), previewing: false, closeFormChange: false })),
  // This and the next two differ only in previewing: leaving the preview or closing the draft
  // still leaves the case in responding.
  PreviewDraft: (state) => answering(state, true),
  QuitPreviewDraft: (state) => answering(state, false),
  CloseDraft: (state) => answering(state, false),
  ErsReferralValueChanged: (state, status) => refer(state, status),
  CreateErsReferral: (state) => refer(state, "creating"),
  // The number is stored beside ersReferral, not in it, because the following steps replace that
  // record whole.
  CreatedErsReferral: (state, ubrn) => change(refer(state, "uploading"), (call) => call.set("ersReferralUbrn", ubrn)),
  UploadedErsDocuments: (state) => refer(state, "completing"),
  MaintainedErsReferralLetter: (state) => refer(state, "completed"),

  CloseFormChange: (state) => change(state, (call) => call.set("closeFormChange", true)),
  ConfirmedFromChange: (state, { outputForm, outputFormTemplate }) =>
    change(state, (call) =>
      patch(call, {
        outputForm: persist(outputForm),
        outputFormTemplate: persist(outputFormTemplate),
        formChanged: false,
      }),
    ),

  // The index is the question's position in the request, not its id, and the text goes to the
  // first answer of that question.
  QuestionValueChanged: (state, { index, value }) =>
    edit(state, (call) => call.setIn(["request", "question", index, "answer", 0, "answer"], value)),
  FieldValueChanged: (state, answer) => editDraft(state, (draft) => withAnswers(draft, [answer])),
  // Goes through change and not editDraft: the values that a form starts with are no work of the
  // specialist, so they must not mark the case as unsaved.
  FieldsStarted: (state, answers) => change(state, (call) => changeDraft(call, (draft) => withAnswers(draft, answers))),
  ReferencesValueChanged: (state, references) =>
    editDraft(state, (draft) => draft.set("references", persist(references))),
  RequestedReferenceOptions: (state, found) => change(state, (call) => withReferenceOptions(call, found)),
  OutcomeDateChanged: (state, outcomeDate) => editDraft(state, (draft) => draft.set("outcomeDate", outcomeDate)),
  OutcomeValueChanged: (state, chosen) => {
    // These three steer the reaction or its callers and are split off so that they do not end up
    // in the stored outcome.
    const { clear, skipTip, redirectOutcome, ...outcome } = chosen;
    // The date is dropped only when the id differs, so choosing the same outcome again keeps it.
    // An outcome without an id clears the choice, and one without a form falls back to the case's
    // own template.
    const decided = editDraft(state, (draft) =>
      patch(draft, {
        ...(!isSameId(draft.get("outcome")?.get("id"), outcome.id) && { outcomeDate: null }),
        outcome: outcome.id === undefined ? null : persist(outcome),
        template: outcome.form ? persist(outcome.form) : state.get("call")?.get("outputFormTemplate"),
        ...(clear && { fieldValues: List() }),
      }),
    );
    // A destination belongs to the outcome it was chosen for, so a new choice removes it. The
    // edition rises only when the answers were cleared. One choice thus counts as two edits, which
    // does no harm, as the counts are only compared for equality.
    return edit(decided, (call) =>
      patch(call, { reassignment: null, draftEdition: (call.get("draftEdition") ?? 0) + (clear ? 1 : 0) }),
    );
  },
  // Has to come after OutcomeValueChanged, which sets the reassignment back to null.
  ReassignmentChanged: (state, reassignment) => edit(state, (call) => call.set("reassignment", persist(reassignment))),
  ReassignOutcome: (state, reassignment) => edit(state, (call) => call.set("reassignment", persist(reassignment))),

  SavedDraft: (state, saved) =>
    change(state, (call) => {
      // A save may be confirmed after the specialist has moved on to another case, which it says
      // nothing about.
      if (!isSameId(call.get("id"), saved.get("id"))) return call;
      // If the copy was saved at edit 3 and one more edit followed, 4 differs from 3 and the case
      // stays unsaved.
      return patch(call, {
        responding: true,
        previewing: call.get("previewing") ?? false,
        hasUnsavedEdits: call.get("edits") !== saved.get("edits"),
      });
    }),
  ReleaseCase: (state, id) => change(state, (call) => (isSameId(call.get("id"), id) ? withoutDraft(call) : call)),
  // The id is noted on the slice even if that case is no longer open; SubmittedAnswer leaves no
  // such note.
  SubmittedSummary: (state, id) => submitted(state.set("recentlySubmitted", id), id),
  SubmittedAnswer: submitted,
};
