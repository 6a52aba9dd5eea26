/*
 * Edits the weekly working days, the default hours, the hours of single weekdays and the days off,
 * for a service or a role alike. It holds no copy of the hours: every edit is worked out from the
 * current `fields` and reported through `onUpdate`, so the caller must merge the change and pass
 * the result back. The only state is which weekday's dialog is open.
 */
import { type ReactElement, useState } from "react";
import { Checkbox } from "../../../common/components/controls/Checkbox";
import { FieldGroup } from "../../../common/components/controls/FieldGroup";
import type { WorkingTime } from "../../../common/records/services/WorkingTime";
import { classNames } from "../../../common/utils/screen/styled";
import { WEEK_DAY_KEYS } from "../../../common/utils/times/weekDays";
import { hoursOf, isOn, usualSlots, withOwnSlots, withUsualSlots, withWorkingDay } from "../../utils/workingHours";
import { ItemAction } from "../config/settings/ItemAction";
import { mayLeaveRow } from "../config/settings/unaddedItem";
import { DayWorkingHoursModal } from "./DayWorkingHoursModal";
import { NonWorkingDays } from "./NonWorkingDays";
import classes from "./RosterSettingsModal.module.css";
import { WorkingSlots } from "./WorkingSlots";

type WorkingHoursEditorProps = {
  /** Of the service, or of one role. */
  fields: WorkingTime;
  /** Hears of what has changed. */
  onUpdate: (changes: WorkingTime) => void;
};

export function WorkingHoursEditor({ fields, onUpdate }: WorkingHoursEditorProps): ReactElement {
  const [openDay, setOpenDay] = useState<string | null>(null);
  // A missing list counts as empty, so a service or role with nothing configured can be edited
  // too.
  const { workingDays = [], dayWorkingHours = [], nonWorkingDays = [] } = fields;

  // A slot or day off may have been typed but not added. The weekday's dialog opens only once the
  // user agrees to leave it, and otherwise nothing changes.
  async function edit(day: string): Promise<void> {
    if (await mayLeaveRow()) setOpenDay(day);
  }

  return (
    <div className={classes.editor}>
      <FieldGroup label="Default working days and hours" className={classes.days}>
        {WEEK_DAY_KEYS.map((day) => {
          // A weekday with at least one slot of its own is marked, and its button's title says so,
          // because edits to the default hours are made elsewhere.
          const hasOwn = dayWorkingHours.some(isOn(day));
          return (
            <span key={day} className={classNames(classes.day, hasOwn && classes.special)}>
              <Checkbox
                checked={workingDays.includes(day)}
                onChange={({ target }) => onUpdate(withWorkingDay(fields, day, target.checked))}
              >
                {day}
              </Checkbox>
              <ItemAction
                title={`${day} Working hours${hasOwn ? " (not the default ones)" : ""}`}
                icon="fa-pencil"
                onClick={() => edit(day)}
              />
            </span>
          );
        })}
      </FieldGroup>
      <WorkingSlots
        label="Default working hours"
        emptyText="No default working hours"
        day=""
        slots={usualSlots(fields)}
        onChange={(slots) => onUpdate(withUsualSlots(fields, slots))}
      />
      <NonWorkingDays days={nonWorkingDays} onChange={(days) => onUpdate({ nonWorkingDays: days })} />
      {openDay && (
        <DayWorkingHoursModal
          day={openDay}
          fields={hoursOf(fields, openDay)}
          onUpdate={(slots) => {
            // The dialog reports just the slots. They become the weekday's own here, merged into
            // `fields`, and closing without OK never gets this far.
            onUpdate(withOwnSlots(fields, openDay, slots));
            setOpenDay(null);
          }}
          onCancel={() => setOpenDay(null)}
        />
      )}
    </div>
  );
}
