import { type ReactElement, useState } from "react";
import type { RoleWorkingHoursEntry } from "../../../common/records/services/WorkingTime";
import { useUnsavedWork } from "../../../common/utils/typing/useUnsavedWork";
import { SettingDialog } from "../config/settings/SettingDialog";
import { mayLeaveRow } from "../config/settings/unaddedItem";
import { WorkingHoursEditor } from "./WorkingHoursEditor";

type RoleWorkingHoursModalProps = {
  fields: RoleWorkingHoursEntry;
  onUpdate: (override: RoleWorkingHoursEntry) => void;
  onCancel: () => void;
};

/** The hours of one role, in place of its service's. */
export function RoleWorkingHoursModal({ fields, onUpdate, onCancel }: RoleWorkingHoursModalProps): ReactElement {
  const [override, setOverride] = useState(fields);
  const { id, name } = fields.role;
  const cancel = useUnsavedWork(onCancel, override !== fields && { name: `working hours of role ${id}` });

  async function finish(): Promise<void> {
    if (!(await mayLeaveRow())) return;
    // Whoever has only looked gives the role no hours of its own: a role without working days takes no calls.
    if (override === fields) onCancel();
    else onUpdate(override);
  }

  return (
    <SettingDialog title={`${name} - Working hours`} doneLabel="OK" onDone={finish} onCancel={cancel}>
      <WorkingHoursEditor fields={override} onUpdate={(changes) => setOverride({ ...override, ...changes })} />
    </SettingDialog>
  );
}
