/*
 * Collects a time on call, either for one day or repeated on chosen weekdays, and hands it to
 * onSubmit as a NewSchedule. The values live in one form object, and each change replaces it with
 * the result of a function from slotForm, so the rules between fields stay there. This component
 * adds what needs the screen: alerts for past days, long ranges and missing weekdays, and fields
 * that appear only for a repeating slot.
 */
import { Alert, Button, Checkbox } from "antd";
import type { Dayjs } from "dayjs";
import { type FormEvent, type ReactElement, useId, useRef, useState } from "react";
import { UIActions } from "../../../common/actions/UIActions";
import { DateField } from "../../../common/components/controls/DateField";
import { LabelledField } from "../../../common/components/controls/LabelledField";
import { PlainSelect } from "../../../common/components/controls/PlainSelect";
import { Dialog } from "../../../common/components/dialogs/Dialog";
import type { NewSchedule } from "../../../common/records/services/ScheduleEntry";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { SHOWN_DATE } from "../../../common/utils/times/dates";
import { ukTime } from "../../../common/utils/times/ukTime";
import { WEEK_DAY_KEYS } from "../../../common/utils/times/weekDays";
import classes from "./ScheduleForm.module.css";
import * as slot from "./slotForm";

/**
 * The const assertion keeps the values as literal types instead of plain strings; each value
 * doubles as its label.
 */
const REPEATS = (["None", "Every day"] as const).map((value) => ({ value, label: value }));

type ScheduleFormProps = { onSubmit: (slot: NewSchedule) => void; onHide: () => void; dispatch: Dispatch };

/** Adds a time on call to the specialist's own rota. */
export function ScheduleForm({ onSubmit, onHide, dispatch }: ScheduleFormProps): ReactElement {
  // The submit button sits in the dialog's footer, outside the form element, and is tied to it by
  // this id. useId keeps the id distinct if the component is rendered more than once.
  const formId = useId();
  const [form, setForm] = useState(slot.newSlotForm);
  const { timeFrom, timeTo, startDate, endDate, repeat, days } = form;
  const isRepeating = repeat !== "None";
  // Describes the form as currently rendered, which changeDates relies on to compare the state
  // before a change with the one after it.
  const isTooLong = slot.isRangeTooLong(form);
  /** The first day that comes back when the one that was typed is refused. */
  const typedOver = useRef(startDate);

  // Messages go through the store to the application's own alert; the name hides the browser's
  // alert within this component.
  const alert = (message: string): void => {
    dispatch(UIActions.Actions.ShowAlert(message));
  };

  // The dates are stored even when the range is too long, so the user can correct them while the
  // submit button is disabled. The alert comes only on crossing the limit: going from an allowed
  // range to a long one warns, and stretching a long one further does not.
  function changeDates(next: slot.SlotForm): void {
    setForm(next);
    if (slot.isRangeTooLong(next) && !isTooLong) {
      alert(`The date range may not be more than ${slot.LONGEST_RANGE} months`);
    }
  }

  function chooseFirstDay(day: Dayjs | null): void {
    // Compared by whole days, so today is accepted. An emptied field gives null, which takes the
    // other branch and is stored as it is.
    if (day?.isBefore(ukTime(), "day")) {
      // While startDate is null, the ref supplies the date to return to. Say 10 May is shown and
      // the field is emptied: the ref takes 10 May and startDate becomes null. If a past day then
      // follows, 10 May comes back.
      setForm(slot.chooseFirstDay(form, startDate ?? typedOver.current));
      alert("Please select a day after yesterday");
    } else {
      // Must hold the value from before this change, since the form is about to lose it. A ref
      // serves because the value is never drawn and needs no render of its own.
      typedOver.current = startDate;
      changeDates(slot.chooseFirstDay(form, day));
    }
  }

  // Without preventDefault the browser would submit the form itself and reload the page. The
  // weekday check applies only to repeating slots; a single day has no weekday boxes to tick.
  function submit(event: FormEvent): void {
    event.preventDefault();
    if (isRepeating && days.length === 0) alert("Please select a day in the week this schedule should repeat");
    else onSubmit(slot.toNewSchedule(form));
  }

  // A function called in place, not a component: a component defined in here would be a new type
  // at each render, and React would remount the field and lose its focus.
  const dateField = (id: string, value: Dayjs | null, onChange: (day: Dayjs | null) => void): ReactElement => (
    <DateField
      id={id}
      className={classes.date}
      format={SHOWN_DATE}
      placeholder="YYYY-MM-DD"
      required
      toBeSent
      value={value}
      onChange={onChange}
    />
  );

  // Both the until date and the weekday boxes depend on isRepeating, so choosing "None" removes
  // them together. The closing text is derived from the same form object and follows each change.
  return (
    <Dialog
      title="Add Availability Schedule"
      onDismiss={onHide}
      footer={
        <>
          <Button danger onClick={onHide}>
            Cancel
          </Button>
          <Button type="primary" htmlType="submit" form={formId} disabled={isTooLong}>
            Add Schedule
          </Button>
        </>
      }
    >
      <form id={formId} className={classes.form} onSubmit={submit}>
        <p>Please select the date range and the time on each of those days that you will be available on-call.</p>
        <div className={classes.pair}>
          <LabelledField label="Start Time">
            {(id) => (
              <PlainSelect
                id={id}
                options={slot.START_TIMES}
                value={timeFrom}
                onChange={(time) => setForm(slot.chooseStart(form, time))}
              />
            )}
          </LabelledField>
          <LabelledField label="End Time">
            {(id) => (
              <PlainSelect
                id={id}
                options={slot.endTimes(timeTo)}
                value={timeTo}
                onChange={(time) => setForm(slot.chooseEnd(form, time))}
              />
            )}
          </LabelledField>
        </div>
        <LabelledField label="Repeat">
          {(id) => (
            <PlainSelect
              id={id}
              options={REPEATS}
              value={repeat}
              onChange={(choice) => setForm(slot.chooseRepeat(form, choice))}
            />
          )}
        </LabelledField>
        <div className={classes.pair}>
          <LabelledField label="From Date">{(id) => dateField(id, startDate, chooseFirstDay)}</LabelledField>
          {isRepeating && (
            <LabelledField label="Until Date">
              {(id) => dateField(id, endDate, (day) => changeDates(slot.chooseLastDay(form, day)))}
            </LabelledField>
          )}
        </div>
        {isRepeating && (
          <fieldset className={classes.days}>
            <legend className="visually-hidden">Days of the week</legend>
            {WEEK_DAY_KEYS.map((day) => (
              <Checkbox key={day} checked={days.includes(day)} onChange={() => setForm(slot.toggleDay(form, day))}>
                {day}
              </Checkbox>
            ))}
          </fieldset>
        )}
        <Alert type="info" title={slot.availabilityText(form)} />
      </form>
    </Dialog>
  );
}
