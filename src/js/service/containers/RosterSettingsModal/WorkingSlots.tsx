/*
 * Shows a list of working periods and a row of two selects for adding another. The list belongs to
 * the caller: adding and deleting hand a new array to `onChange`, and the result is seen when it
 * returns as `slots`. Only the half-made choice of times lives here, and it is registered as an
 * unadded item so that dialogs and tabs can ask before it is lost.
 */
import { type ReactElement, useState } from "react";
import { LabelledField } from "../../../common/components/controls/LabelledField";
import type { WorkingHoursSlot } from "../../../common/records/services/WorkingTime";
import { TimeSelect } from "../../components/TimeSelect";
import { hasRoomFor, inOrder } from "../../utils/workingHours";
import { workingTimeLabel } from "../../utils/workingTimeOptions";
import { AddButton } from "../config/settings/AddButton";
import { ItemAction } from "../config/settings/ItemAction";
import { SettingsList } from "../config/settings/SettingsList";
import { useUnaddedItem } from "../config/settings/unaddedItem";
import classes from "./RosterSettingsModal.module.css";

type WorkingSlotsProps = {
  label: string;
  emptyText: string;
  /** For those that are added. */
  day: string;
  slots: WorkingHoursSlot[];
  onChange: (slots: WorkingHoursSlot[]) => void;
};

/**
 * Minutes from midnight, or null while nothing is chosen.
 */
type Choice = { from: number | null; to: number | null };

const NONE: Choice = { from: null, to: null };

/** The periods in which somebody works on one day. */
export function WorkingSlots({ label, emptyText, day, slots, onChange }: WorkingSlotsProps): ReactElement {
  const [{ from, to }, setTimes] = useState(NONE);
  // Built on every render, even from half a choice, so that `hasRoomFor` can decide whether the
  // button is enabled. A time not chosen counts as 0: with only 780 chosen as the start, the
  // candidate runs from 780 to 0.
  const added = { day, workingHourFromMins: from ?? 0, workingHourToMins: to ?? 0 };
  // Compared with null because midnight is minute 0, which a plain truth test would take for no
  // choice.
  const isTyped = from !== null || to !== null;
  // The first argument empties the row. With nothing chosen the second is false, so there is
  // nothing to ask about.
  useUnaddedItem(() => setTimes(NONE), isTyped && "The new working hours have not been added.");

  function add(): void {
    onChange([...slots, added]);
    // Without this the slot just added would still count as unadded, and leaving would raise the
    // question again.
    setTimes(NONE);
  }

  return (
    <SettingsList
      label={label}
      emptyText={emptyText}
      header={
        <div className={classes.newItem}>
          <LabelledField label="From">
            {(id) => (
              <TimeSelect
                id={id}
                side="start"
                value={from}
                other={to}
                onChange={(minute) => setTimes({ from: minute, to })}
              />
            )}
          </LabelledField>
          <LabelledField label="To">
            {(id) => (
              <TimeSelect
                id={id}
                side="end"
                value={to}
                other={from}
                onChange={(minute) => setTimes({ from, to: minute })}
              />
            )}
          </LabelledField>
          <AddButton aria-label="Add working hours" disabled={!hasRoomFor(added, slots)} onClick={add} />
        </div>
      }
    >
      {inOrder(slots).map((slot) => {
        // Sorting is for display only, and `slots` keeps its own order. Deleting compares objects
        // by identity, so `inOrder` must return the very slots it was given, not copies.
        const [start, end] = [slot.workingHourFromMins, slot.workingHourToMins].map(workingTimeLabel);
        // For 540 and 1020 this is "9:00 AM--5:00 PM". It also serves as the key, so no two slots
        // in the list may have the same times.
        const times = `${start}--${end}`;
        return (
          <li key={times} className={classes.item}>
            {times}
            <ItemAction
              title={`Delete ${times}`}
              icon="fa-trash-o"
              onClick={() => onChange(slots.filter((one) => one !== slot))}
            />
          </li>
        );
      })}
    </SettingsList>
  );
}
