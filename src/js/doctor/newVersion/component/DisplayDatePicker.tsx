/*
 * Takes a date of birth from a masked text field or a calendar, and reports it as one string in
 * the shown format whichever is used. Typed text goes up at each change, finished or not, while
 * the calendar's value is parsed on its way in and formatted on its way out. From both, an empty
 * field is reported as null.
 */
import dayjs from "dayjs";
import type { ChangeEvent, ReactElement } from "react";
import { DateField } from "../../../common/components/controls/DateField";
import { LabelledField } from "../../../common/components/controls/LabelledField";
import { MaskedInput } from "../../../common/components/controls/MaskedInput";
import { SHOWN_DATE } from "../../../common/utils/times/dates";
import classes from "./DisplayDatePicker.module.css";

type DisplayDatePickerProps = {
  /** DD/MM/YYYY; while it is typed without a calendar, its places may be blank. */
  dob: string | null;
  onChange: (dob: string | null) => void;
  showDateRequired?: boolean;
  /** Typed only, without a calendar. */
  usePlainDateInput?: boolean;
};

const EXAMPLE = "Please enter a date such as 05/03/1975";

/**
 * The last argument makes parsing strict: "05/03/1975" is a date, whereas "5/3/1975" and
 * "31/02/1975" give null.
 */
const dateIn = (text: string | null) => {
  const date = dayjs(text ?? "", SHOWN_DATE, true);
  return date.isValid() ? date : null;
};

/** The field for a patient's date of birth. */
export function DisplayDatePicker({
  dob,
  onChange,
  showDateRequired = false,
  usePlainDateInput = false,
}: DisplayDatePickerProps): ReactElement {
  const type = ({ target }: ChangeEvent<HTMLInputElement>): void => {
    const isUnfinished = target.value !== "" && !dateIn(target.value);
    // The empty string has to be set again once the date is complete, or the browser would go on
    // treating the field as invalid. An empty field is left to `required`.
    target.setCustomValidity(isUnfinished ? EXAMPLE : "");
    onChange(target.value || null);
  };
  return (
    <LabelledField label="Date of birth" required error={showDateRequired && !dob && "Please fill out this field。"}>
      {(id) =>
        usePlainDateInput ? (
          <MaskedInput
            id={id}
            mask="99/99/9999"
            type="tel"
            autoComplete="off"
            placeholder={SHOWN_DATE}
            required
            value={dob ?? ""}
            onChange={type}
          />
        ) : (
          <DateField
            id={id}
            className={classes.date}
            format={SHOWN_DATE}
            placeholder={SHOWN_DATE}
            showNow={false}
            toBeSent
            value={dateIn(dob)}
            onChange={(date) => onChange(date?.format(SHOWN_DATE) ?? null)}
          />
        )
      }
    </LabelledField>
  );
}
