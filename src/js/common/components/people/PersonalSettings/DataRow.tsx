import { type ReactElement, type ReactNode, useId } from "react";
import { InfoTip } from "../../controls/InfoTip";
import classes from "./PersonalSettings.module.css";

type DataRowProps = {
  label: string;
  /** Explains the label. */
  tip?: string;
  note?: string;
  children: ReactNode;
};

/** A label in the left half, and what belongs to it in the right one. */
export function DataRow({ label, tip, note, children }: DataRowProps): ReactElement {
  const labelId = useId();
  return (
    <fieldset className={classes.row} aria-labelledby={labelId}>
      <div>
        <span id={labelId}>{label}</span>
        {tip && <InfoTip about={label}>{tip}</InfoTip>}
        {note && <small className={classes.note}>{note}</small>}
      </div>
      <div className={classes.values}>{children}</div>
    </fieldset>
  );
}

export function SeparatorRow(): ReactElement {
  return <hr className={classes.separator} />;
}
