/*
 * Tells the upload period in words and turns into a small form for changing it. The days belong to
 * the caller and are changed through onChange; just the editing mode is kept here.
 */
import { Button } from "antd";
import { type FormEvent, type ReactElement, useState } from "react";
import { toIsoDate } from "../../../../common/utils/times/dates";
import { DateRange, type UploadDays } from "./DateRange";
import classes from "./UploadPeriod.module.css";

type UploadPeriodProps = UploadDays & { onChange: (change: Partial<UploadDays>) => void; onSearch: () => void };

/** Between which days the files found were uploaded, and a quick way to look for others. */
export function UploadPeriod({ start, end, onChange, onSearch }: UploadPeriodProps): ReactElement | null {
  const [isEditing, setIsEditing] = useState(false);
  // A day that toIsoDate cannot read, such as a half-typed one, counts as empty.
  const [first, last] = [start, end].map((day) => (toIsoDate(day) ? day : ""));
  // Without the check of isEditing the form would disappear while both days are being retyped.
  if (!first && !last && !isEditing) return null;

  // One button does both: the first press opens the fields, the second closes them and searches.
  // isEditing still has its value from before the press here, whatever setIsEditing was told.
  function editOrSearch(event: FormEvent): void {
    event.preventDefault();
    setIsEditing(!isEditing);
    if (isEditing) onSearch();
  }

  return (
    <form className={classes.period} onSubmit={editOrSearch}>
      {isEditing ? (
        <>
          Documents uploaded <DateRange start={start} end={end} onChange={onChange} />
        </>
      ) : (
        <span>
          Documents uploaded between <b>{first}</b> and <b>{last}</b>
        </span>
      )}
      <Button type="primary" danger htmlType="submit" size="small">
        Change Date Range
      </Button>
    </form>
  );
}
