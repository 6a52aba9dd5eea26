/*
 * Shows the working periods of one weekday, each as a pair of time selects, and reports what the
 * user does to them. It holds no state: the parent owns the list and passes the changed one back
 * in. Adding and removing happen only at the end of the list, so earlier periods keep their
 * places.
 */
import { Button } from "antd";
import type { ReactElement } from "react";
import { FieldGroup } from "../../../common/components/controls/FieldGroup";
import type { RuleSlot } from "../../../common/records/services/AvailabilityRule";
import { TimeSelect } from "../../components/TimeSelect";
import classes from "./SpecialistAvailabilityModal.module.css";

type DayHoursRowProps = {
  /** Its full name. */
  day: string;
  /**
   * These have to be the very objects from the parent's list, since a slot is handed back as it is
   * and OwnHours finds it there by identity.
   */
  hours: RuleSlot[];
  onAddHour: () => void;
  onMinusHour: (slot: RuleSlot) => void;
  /**
   * The second argument is a copy with one of the two times replaced; the first is the untouched
   * original, to be looked up.
   */
  onUpdateHour: (slot: RuleSlot, changed: RuleSlot) => void;
};

/** The periods in which a specialist works on one weekday. */
export function DayHoursRow({ day, hours, onAddHour, onMinusHour, onUpdateHour }: DayHoursRowProps): ReactElement {
  return (
    <FieldGroup label={day} className={classes.day}>
      {hours.map((slot, index) => {
        // Either time is null until it has been chosen. Each select is also given the opposite
        // time as other.
        const { workingHourFromMins: from, workingHourToMins: to } = slot;
        // With a single period only the plus button shows, and with two the second has both plus
        // and minus. The first period therefore can't be removed here; in OwnHours, unticking the
        // day does that.
        const isLast = index === hours.length - 1;
        return (
          // biome-ignore lint/suspicious/noArrayIndexKey: a period has no id, and keeps its place while its times change.
          <div key={index} className={classes.hours}>
            <TimeSelect
              aria-label="From"
              side="start"
              value={from}
              other={to}
              onChange={(minute) => onUpdateHour(slot, { ...slot, workingHourFromMins: minute })}
            />
            to
            <TimeSelect
              aria-label="To"
              side="end"
              value={to}
              other={from}
              onChange={(minute) => onUpdateHour(slot, { ...slot, workingHourToMins: minute })}
            />
            {isLast && (
              <Button
                aria-label="Add working hours"
                icon={<i className="fa fa-plus" aria-hidden="true" />}
                onClick={onAddHour}
              />
            )}
            {isLast && index > 0 && (
              <Button
                aria-label="Remove the last working hours"
                icon={<i className="fa fa-minus" aria-hidden="true" />}
                onClick={() => onMinusHour(slot)}
              />
            )}
          </div>
        );
      })}
    </FieldGroup>
  );
}
