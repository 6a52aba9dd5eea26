/*
 * Shows a dialog in which an assistant picks a clinician, and hands the choice to the store only
 * on confirmation. Until then it lives in the component's own state, so cancelling leaves the
 * store's earlier selection as it was.
 */
import { type ReactElement, useState } from "react";
import { Dialog } from "../../common/components/dialogs/Dialog";
import { DialogTitle } from "../../common/components/dialogs/DialogTitle";
import type { UserEntry } from "../../common/records/people/UserEntry";
import { isAssistantDoctor } from "../../common/utils/session/assistants";
import type { SignedInUser } from "../../common/utils/session/currentOrganisation";
import type { Dispatch } from "../../common/utils/store/buildActions";
import { LiveCallActions } from "../actions/LiveCallActions";
import { ClinicianSelect } from "./cases/ClinicianSelect";
import { ConfirmButtons } from "./cases/ConfirmButtons";

const { SelectDoctorToAssistant, ToggleRecheckAssistantModal } = LiveCallActions.Actions;

type AssistantRecheckModalProps = { user: SignedInUser; dispatch: Dispatch; busy?: boolean };

/** Asks an assistant once more for whom the case is; the triage hub or the report's destination is confirmed again then. */
export function AssistantRecheckModal({ user, dispatch, busy }: AssistantRecheckModalProps): ReactElement {
  // Starts empty instead of with the clinician chosen before: the confirm button stays disabled
  // until somebody has been picked here anew.
  const [selector, setSelector] = useState<UserEntry | null>(null);

  // Also serves the title's close button and dismissal of the dialog, so every way out resets the
  // same flag.
  const cancel = (): void => {
    dispatch(ToggleRecheckAssistantModal(false));
  };
  const confirm = (): void => {
    // The selection is dispatched before the dialog is closed, so whatever reacts to the closing
    // finds the new clinician in the store.
    dispatch(SelectDoctorToAssistant(selector));
    cancel();
  };

  return (
    <Dialog
      title={<DialogTitle onClose={cancel}>Consent</DialogTitle>}
      onDismiss={cancel}
      footer={<ConfirmButtons busy={busy} disabled={!selector} onCancel={cancel} onConfirm={confirm} />}
    >
      {isAssistantDoctor(user) && (
        <ClinicianSelect
          practiceId={user?.get("currentPracticeId")}
          selected={selector}
          dispatch={dispatch}
          onSelect={setSelector}
        />
      )}
    </Dialog>
  );
}
