import dayjs, { type Dayjs } from "dayjs";
import { type FocusEvent, type ReactElement, useId, useRef, useState } from "react";
import { DateField } from "../../../common/components/controls/DateField";
import { ISO_DATE, SHOWN_DATE } from "../../../common/utils/times/dates";
import classes from "./IntermediateServiceDashboard.module.css";

type AppointmentFieldProps = {
  label: string;
  /** "DD/MM/YYYY" */
  day?: string | null;
  /** Saves a "YYYY-MM-DD", or that there is none. */
  onChange: (day: string) => Promise<void>;
};

/** Saves whole days at once, and an emptied field when it is left. What is half typed then changes nothing. */
export function AppointmentField({ label, day, onChange }: AppointmentFieldProps): ReactElement {
  const labelId = useId();
  const field = useRef<HTMLFieldSetElement>(null);
  /** What is not saved yet. */
  const [chosen, setChosen] = useState<Dayjs | null>();
  /** What is on its way to the server. */
  const sent = useRef<Dayjs | null>(undefined);
  const saved = day ? dayjs(day, SHOWN_DATE, true) : null;

  const save = async (date: Dayjs | null): Promise<void> => {
    sent.current = date;
    await onChange(date?.format(ISO_DATE) ?? "");
    if (sent.current === date) sent.current = undefined;
    // Another day may have been chosen meanwhile.
    setChosen((latest) => (latest === date ? undefined : latest));
  };
  const choose = (date: Dayjs | null): void => {
    setChosen(date);
    if (date || !field.current?.contains(document.activeElement)) save(date);
  };
  const leave = ({ target }: FocusEvent): void => {
    if (chosen !== null || sent.current === null) return;
    if ((sent.current ?? saved) && target instanceof HTMLInputElement && !target.value) save(null);
    else setChosen(undefined);
  };

  return (
    <fieldset ref={field} className={classes.appointment} onBlur={leave}>
      <span id={labelId} hidden>
        {label}
      </span>
      <DateField
        aria-labelledby={labelId}
        format={SHOWN_DATE}
        placeholder={SHOWN_DATE}
        value={chosen === undefined ? saved : chosen}
        onChange={choose}
        // Tab leads to the cross here: the next button would take the case away from whoever has it.
        allowClear
      />
    </fieldset>
  );
}
