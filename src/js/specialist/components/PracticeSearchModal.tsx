/*
 * Puts the practice search into a dialog and prepares the phone for the numbers listed there.
 * Searching and selecting are left to the panel, and closing to the owner.
 */
import type { ReactElement } from "react";
import { usePreparedPhone } from "../../common/components/calls/PracticeNumber";
import { Dialog } from "../../common/components/dialogs/Dialog";
import { DialogTitle } from "../../common/components/dialogs/DialogTitle";
import type { StoreProps } from "../../common/immutable-store";
import type { SpecialistState } from "../store";
import { PracticeSearchPanel } from "./PracticeSearchPanel";

/**
 * Asks only for the two parts of the store that the panel declares too.
 */
type PracticeSearchModalProps = StoreProps<Pick<SpecialistState, "dashboard" | "ui">> & { onHide: () => void };

/** The way to a practice for which nobody has a patient's number. */
export function PracticeSearchModal({ onHide, ...props }: PracticeSearchModalProps): ReactElement {
  // Prepared once for the whole dialog and shared by the numbers in the list.
  const voip = usePreparedPhone(props.dispatch);
  return (
    <Dialog top title={<DialogTitle onClose={onHide}>Contact a practice directly</DialogTitle>} onDismiss={onHide}>
      <PracticeSearchPanel {...props} voip={voip} />
    </Dialog>
  );
}
