/*
 * Asks why a case is deleted and who requested it, then dispatches DeleteCase. On submit the form
 * is read and checked by whyNot; an objection is shown as an alert and the form stays open. The
 * closing steps travel with the action as its callback, so submitting alone doesn't close the
 * dialog.
 */
import type { MapOf } from "immutable";
import { type ReactElement, useState } from "react";
import { UIActions } from "../../common/actions/UIActions";
import { LabelledField } from "../../common/components/controls/LabelledField";
import { TextBox } from "../../common/components/controls/TextBox";
import { DeletionReason } from "../../common/components/DeletionReason";
import { FormDialog } from "../../common/components/dialogs/FormDialog";
import type { UserState } from "../../common/reducers/user";
import type { Dispatch } from "../../common/utils/store/buildActions";
import { useUnsavedWork } from "../../common/utils/typing/useUnsavedWork";
import { validEmail } from "../../common/utils/validate";
import { VornalixAdminActions } from "../actions/VornalixAdminActions";
import type { AfterDeletion, DeletionPrompt } from "../actions/VornalixAdminActions/deletion";
import classes from "./DeleteCasePrompt.module.css";

type DeleteCasePromptProps = DeletionPrompt &
  AfterDeletion & {
    /** Who deletes the case. */
    me: MapOf<UserState>;
    dispatch: Dispatch;
    onClose: () => void;
  };

/** Why the case is deleted, and who has asked for it. */
export function DeleteCasePrompt(props: DeleteCasePromptProps): ReactElement {
  const { call, me, fromAdmin, dispatch, onHide, onClose, callback } = props;
  // Set by the first change and not reset, so retyping the original text still counts as unsaved
  // work.
  const [isTyped, setIsTyped] = useState(false);
  const loss = "The case has not been deleted.";
  // Until something is typed, false is passed and there is no work to lose. Only dismissing the
  // form goes through this guarded close.
  const close = useUnsavedWork(onClose, isTyped && { name: `deletion of case ${call.id}`, loss });

  function deleteCase(form: HTMLFormElement): void {
    // The values are found by field name, so the inputs below must keep the names
    // reasonForDeletion and requestEmail.
    const { reasonForDeletion, requestEmail } = Object.fromEntries(new FormData(form)) as Record<string, string>;
    // The user's own email may hold several addresses: "one; two" becomes two trimmed entries,
    // sent later as "one;two". Without an email the list holds one empty entry.
    const addresses = (me.get("email") ?? "").split(";").map((address) => address.trim());
    const alert = whyNot(reasonForDeletion, addresses);
    if (alert) {
      dispatch(UIActions.Actions.ShowAlert(alert));
      return;
    }
    dispatch(
      VornalixAdminActions.Actions.DeleteCase({
        id: call.id,
        email: addresses.join(";"),
        requestEmail,
        reasonForDeletion,
        fromAdmin,
        // Calls the plain onClose, since after the deletion the typed text is no longer unsaved
        // work. The parent's onHide comes first, and the result of its callback is returned to the
        // action.
        callback() {
          onHide?.();
          onClose();
          return callback?.();
        },
      }),
    );
  }
  return (
    <FormDialog
      title="Delete case"
      submitLabel="OK"
      startsOnSubmit
      className={classes.form}
      onChange={() => setIsTyped(true)}
      onSubmit={deleteCase}
      onDismiss={close}
    >
      <p>
        By entering this information, you acknowledge that you understand this case will be deleted from the Vornalix
        system. All users who are related to the case will be notified of the deletion by email. A copy of the report
        will be available in the Deleted Cases tab.
      </p>
      <DeletionReason label="Reason for deletion:" rows={4} defaultValue={call.deleteReason ?? ""} />
      <LabelledField label="Please enter the email address of the person who requested this change:">
        {(id) => <TextBox id={id} name="requestEmail" defaultValue={call.deleteRequester ?? ""} />}
      </LabelledField>
    </FormDialog>
  );
}

/**
 * Gives the first objection, or undefined if there is none. A reason made up of spaces counts as
 * missing, and a single invalid address is enough to object.
 */
function whyNot(reason: string, addresses: string[]): string | undefined {
  if (!reason.trim()) return "Please enter reason for deletion.";
  return addresses.every(validEmail)
    ? undefined
    : "The e-mail address you have entered is not a valid NHS e-mail address.";
}
