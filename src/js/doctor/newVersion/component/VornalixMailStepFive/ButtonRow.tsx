/*
 * Works out which ways out of a written case the current user may take, and turns each press into
 * a submission, a discard or a hand-back. Role, practice settings and the chosen service decide
 * which buttons appear, and a running upload disables them all. Most handlers spread a common
 * draft and set the review flags that decide who deals with the case next. Send itself goes
 * through the form's submit event, and a secretary's hand-back saves first and then releases the
 * draft.
 */
import { Button, type ButtonProps } from "antd";
import type { MapOf } from "immutable";
import type { ReactElement } from "react";
import { UIActions } from "../../../../common/actions/UIActions";
import { isClosed, refuseText } from "../../../../common/actions/unsavedTexts";
import { whileBusy } from "../../../../common/actions/whileBusy";
import { MaterialIcon } from "../../../../common/components/controls/MaterialIcon";
import type { NewCall } from "../../../../common/records/cases/NewCall";
import type { Id } from "../../../../common/records/people/UserRecord";
import type { UserState } from "../../../../common/reducers/user";
import { isAssistantDoctor } from "../../../../common/utils/session/assistants";
import type { Dispatch } from "../../../../common/utils/store/buildActions";
import type { Persistent } from "../../../../common/utils/store/persistent";
import { mayLeave } from "../../../../common/utils/typing/unsavedWork";
import { analytics } from "../../../../platform/analytics";
import { saveNow } from "../../../actions/draftSaving";
import type { Submission } from "../../../actions/LiveCallActions/sendingWrittenCase";
import { chosenService } from "../../../utils/chosenService";
import classes from "./VornalixMailStepFive.module.css";

export type ButtonRowProps = {
  newCall: Persistent<NewCall>;
  user: MapOf<UserState>;
  dispatch: Dispatch;
  /** The practice's secretary completes a draft of its list. */
  secretaryMode?: boolean;
  onSubmit: (submission: Submission) => Promise<void>;
  onDiscard: (isSaved: boolean) => void;
};

type FormState = {
  /**
   * Ties the Send button to its form by id, so the button can submit it from outside the form
   * element.
   */
  formId: string;
  isUploading: boolean;
  /** The form takes no more text until this has ended. */
  process: (work: Promise<unknown>) => Promise<void>;
};

/** Where the case can go from here. */
export function ButtonRow(props: ButtonRowProps & FormState): ReactElement {
  const { newCall, user, dispatch, secretaryMode = false, onSubmit, onDiscard } = props;
  const { formId, isUploading: disabled, process } = props;
  const id = newCall.get("id");
  const isAssistant = isAssistantDoctor(user);
  const requiresDoctorReview = newCall.get("requiresDoctorReview");
  // The base for each submission made here. Handlers spread it first and add their flags after it,
  // so draft stays true unless one of them overrides it.
  const draft = { id, folderId: newCall.getIn(["folder", "id"]), question: [], draft: true } satisfies Submission;

  // Anyone but a secretary may delete. A secretary who is also an assistant may do so as long as
  // the case is not marked for secretarial review.
  const canDelete = !user.get("isSecretary") || (isAssistant && !newCall.get("requiresSecretarialReview"));
  // All four conditions must hold. With no service chosen yet the last one passes, so the button
  // can appear before the choice.
  const hasSecretary =
    !secretaryMode &&
    user.get("secretaryAvailable") &&
    !user.get("canManageDraftCases") &&
    !chosenService(newCall)?.get("isExternalHospital");

  // The button for this shows for a secretary or an assistant. The secretary's draft is saved and
  // then released in two steps, while the assistant's goes back in a single submission that
  // carries unClaimDraftCase.
  function handBack(): void {
    if (secretaryMode) {
      // Releasing needs an id, so a draft without one is left alone. process keeps the form from
      // taking text until the hand-back has ended.
      if (id) process(handBackToPractice(id, dispatch));
      return;
    }
    const review = { requiresSecretarialReview: true, requiresDoctorReview: false };
    onSubmit({ ...draft, ...review, fromSecretaryDraft: isAssistant, unClaimDraftCase: true });
  }
  function saveAsDraft(): void {
    // The secretarial flag follows the mode, but the doctor's flag keeps its present value, so
    // saving does not take a case out of a pending review.
    const review = { requiresSecretarialReview: secretaryMode, requiresDoctorReview };
    onSubmit({ ...draft, ...review, fromSecretaryDraft: isAssistant, saveDraft: true });
    analytics().track("Save case as draft", { caseId: id });
  }
  function sendToSecretary(): void {
    // Sets both flags, not just one, so a case that was waiting for the doctor moves over to the
    // secretary; sendForReview does the reverse.
    onSubmit({ ...draft, requiresSecretarialReview: true, requiresDoctorReview: false, sendSecretary: true });
    analytics().track("Send case to secretary", { CaseId: id });
  }
  function sendForReview(): void {
    onSubmit({ ...draft, requiresSecretarialReview: false, requiresDoctorReview: true });
  }

  // Delete needs an id, because a case that was never saved has nothing to remove. For an
  // assistant the primary style moves from Send to the review button.
  return (
    <div className={classes.buttons}>
      {id && canDelete && (
        <Button danger disabled={disabled} icon={<MaterialIcon name="delete" />} onClick={() => onDiscard(true)}>
          Delete
        </Button>
      )}
      {(secretaryMode || isAssistant) && (
        <Button disabled={disabled} icon={<MaterialIcon name="undo" />} onClick={handBack}>
          Return to draft cases
        </Button>
      )}
      <Button disabled={disabled} icon={<MaterialIcon name="save" />} onClick={saveAsDraft}>
        Save as draft
      </Button>
      {hasSecretary && <SecretaryButton disabled={disabled} onClick={sendToSecretary} />}
      <Button
        type={isAssistant ? "default" : "primary"}
        htmlType="submit"
        form={formId}
        disabled={disabled}
        icon={<MaterialIcon name="send" />}
      >
        {secretaryMode || isAssistant ? "Send to service" : "Send"}
      </Button>
      {isAssistant && (
        <Button type="primary" disabled={disabled} icon={<MaterialIcon name="description" />} onClick={sendForReview}>
          Send to GP for review
        </Button>
      )}
    </div>
  );
}

const SecretaryButton = (attributes: ButtonProps): ReactElement => (
  <Button {...attributes} icon={<MaterialIcon name="headset_mic" />}>
    Send to secretary
  </Button>
);

/** The next secretary finds every letter in the draft. */
async function handBackToPractice(id: Id, dispatch: Dispatch): Promise<void> {
  // Asked before anything else: if the user chooses to stay, nothing is saved or released.
  if (!(await mayLeave())) return;
  const name = `case ${id}` as const;
  // The save and the loading of the practice actions run side by side under the busy state. If the
  // import fails, the whole step rejects and the draft is not released.
  const [isSaved, { PracticeActions }] = await whileBusy({ dispatch }, () =>
    Promise.all([saveNow(), import("../../../../practice/actions/PracticeActions")]),
  );
  // The order matters: the draft is released after the save has succeeded, or the next person
  // could open it without the last changes.
  if (isSaved) {
    await dispatch(PracticeActions.Actions.UnClaimDraftCase({ id }));
  } else if (isClosed(name)) {
    // For a closed text, another try is not suggested; refuseText gives the answer instead.
    refuseText({ dispatch }, name);
  } else {
    dispatch(UIActions.Actions.ShowAlert("Your last changes could not be saved. Please try again."));
  }
}
