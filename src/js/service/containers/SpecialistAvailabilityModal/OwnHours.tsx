/*
 * Lets the user tick the weekdays a specialist works and set the periods of each. Everything is
 * derived from one flat list of slots: a day is ticked when at least one slot belongs to it, and
 * only ticked days get a DayHoursRow. Whatever is changed, onChange receives a whole new list.
 */
import { Button } from "antd";
import type { ReactElement } from "react";
import { Checkbox } from "../../../common/components/controls/Checkbox";
import { FieldGroup } from "../../../common/components/controls/FieldGroup";
import type { RuleSlot } from "../../../common/records/services/AvailabilityRule";
import { WEEK_DAY_KEYS } from "../../../common/utils/times/weekDays";
import { isOn } from "../../utils/workingHours";
import { DayHoursRow } from "./DayHoursRow";
import classes from "./SpecialistAvailabilityModal.module.css";

/**
 * A key that is missing here would be shown as it stands.
 */
const WEEK_DAY_NAMES: Record<string, string> = {
  Mon: "Monday",
  Tues: "Tuesday",
  Weds: "Wednesday",
  Thurs: "Thursday",
  Fri: "Friday",
  Sat: "Saturday",
  Sun: "Sunday",
};

type OwnHoursProps = {
  slots: RuleSlot[];
  /** What the service does on that weekday. */
  defaultsOn: (day: string) => RuleSlot[];
  onChange: (slots: RuleSlot[]) => void;
};

/**
 * A period whose times are still to be chosen, which is what null means for both.
 */
const unset = (day: string): RuleSlot => ({ day, workingHourFromMins: null, workingHourToMins: null });

/** On which weekdays a specialist works for the service, and when. */
export function OwnHours({ slots, defaultsOn, onChange }: OwnHoursProps): ReactElement {
  function turn(day: string, isWorking: boolean): void {
    const defaults = defaultsOn(day);
    // A ticked day needs at least one slot, or its box would show as unticked again. If the
    // service has no hours on Sunday, ticking it adds a single period without times. Unticking
    // drops that day's slots together with their times, and ticking it again starts from the
    // service's hours.
    if (isWorking) onChange([...slots, ...(defaults.length > 0 ? defaults : [unset(day)])]);
    else onChange(slots.filter((slot) => !isOn(day)(slot)));
  }

  // The days follow the order of the keys, however the slots are ordered. Filtering keeps the slot
  // objects themselves, so the rows' callbacks below can find a slot in the full list with a plain
  // identity check.
  const days = WEEK_DAY_KEYS.map((day) => ({ day, hours: slots.filter(isOn(day)) }));
  return (
    <>
      <FieldGroup label="Working days" className={classes.days}>
        {days.map(({ day, hours }) => (
          <Checkbox key={day} checked={hours.length > 0} onChange={({ target }) => turn(day, target.checked)}>
            {day}
          </Checkbox>
        ))}
      </FieldGroup>
      {days
        .filter(({ hours }) => hours.length > 0)
        .map(({ day, hours }) => (
          <DayHoursRow
            key={day}
            day={WEEK_DAY_NAMES[day] ?? day}
            hours={hours}
            onAddHour={() => onChange([...slots, unset(day)])}
            onMinusHour={(slot) => onChange(slots.filter((one) => one !== slot))}
            onUpdateHour={(slot, changed) => onChange(slots.map((one) => (one === slot ? changed : one)))}
          />
        ))}
      <Button
        icon={<i className="fa fa-calendar" aria-hidden="true" />}
        onClick={() => onChange(WEEK_DAY_KEYS.flatMap(defaultsOn))}
      >
        Restore to service default
      </Button>
    </>
  );
}
