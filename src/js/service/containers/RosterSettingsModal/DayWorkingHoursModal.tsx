/*
 * Lets the slots of one weekday be edited in a dialog and hands them over as a whole. The changes
 * live in local state until OK, while "Clear" passes on an empty list whatever was edited. Every
 * way of giving up shares the one `cancel`.
 */
import { Button } from "antd";
import { type ReactElement, useState } from "react";
import { Dialog } from "../../../common/components/dialogs/Dialog";
import { DialogTitle } from "../../../common/components/dialogs/DialogTitle";
import type { WorkingHoursSlot } from "../../../common/records/services/WorkingTime";
import { useUnsavedWork } from "../../../common/utils/typing/useUnsavedWork";
import { mayLeaveRow } from "../config/settings/unaddedItem";
import { WorkingSlots } from "./WorkingSlots";

type DayWorkingHoursModalProps = {
  day: string;
  /** What holds on that day until now. */
  fields: WorkingHoursSlot[];
  /** Without any, the usual hours hold. */
  onUpdate: (slots: WorkingHoursSlot[]) => void;
  onCancel: () => void;
};

/** Gives a weekday hours of its own. */
export function DayWorkingHoursModal({ day, fields, onUpdate, onCancel }: DayWorkingHoursModalProps): ReactElement {
  const [slots, setSlots] = useState(fields);
  // Edits are told by identity, not by content: the state starts as the very array in `fields`.
  // The caller must thus keep passing the same array while the dialog is open, or untouched slots
  // would count as unsaved.
  const cancel = useUnsavedWork(onCancel, slots !== fields && { name: `working hours ${day}` });

  async function finish(): Promise<void> {
    // If the user chooses to stay with a row not yet added, nothing is handed over and the dialog
    // remains open.
    if (await mayLeaveRow()) onUpdate(slots);
  }

  return (
    <Dialog
      title={<DialogTitle onClose={cancel}>{`${day} Working hours`}</DialogTitle>}
      onDismiss={cancel}
      footer={
        <>
          <Button onClick={cancel}>Cancel</Button>
          <Button onClick={() => onUpdate([])}>Clear</Button>
          <Button type="primary" onClick={finish}>
            OK
          </Button>
        </>
      }
    >
      <WorkingSlots
        label={`${day} Working hours`}
        emptyText="The default working hours apply"
        day={day}
        slots={slots}
        onChange={setSlots}
      />
    </Dialog>
  );
}
