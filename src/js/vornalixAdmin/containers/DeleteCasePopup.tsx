/*
 * Takes a case ID from a small form and hands it to ReadReport, then closes. Nothing is deleted
 * here, in spite of the button's label.
 */
import type { ReactElement } from "react";
import { UIActions } from "../../common/actions/UIActions";
import { TextBox } from "../../common/components/controls/TextBox";
import { FormDialog } from "../../common/components/dialogs/FormDialog";
import type { Dispatch } from "../../common/utils/store/buildActions";
import { VornalixAdminActions } from "../actions/VornalixAdminActions";

type DeleteCasePopupProps = { dispatch: Dispatch; onClose: () => void };

/** Asks for the number of a case, which is shown before it is deleted. */
export function DeleteCasePopup({ dispatch, onClose }: DeleteCasePopupProps): ReactElement {
  function open(form: HTMLFormElement): void {
    // The key must match the name of the text box, because a missing field would become the text
    // "null" and pass the check below.
    const caseId = String(new FormData(form).get("caseId")).trim();
    if (!caseId) {
      dispatch(UIActions.Actions.ShowAlert("Please enter caseId."));
      // Returns before onClose, so the popup stays open for another try.
      return;
    }
    dispatch(VornalixAdminActions.Actions.ReadReport(caseId));
    onClose();
  }
  return (
    <FormDialog title="Delete case by ID" submitLabel="Delete case" startsOnSubmit onSubmit={open} onDismiss={onClose}>
      <TextBox name="caseId" placeholder="Case ID" aria-label="Case ID" />
    </FormDialog>
  );
}
