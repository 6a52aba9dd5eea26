/*
 * Asks which heading holds the dates and which ones hold the roster. The choices belong to the
 * caller: a change is reported through onChange and shown once it comes back in the props.
 */
import { Select } from "antd";
import type { ReactElement } from "react";
import { LabelledField } from "../../../common/components/controls/LabelledField";
import { OptionSelect } from "../../../common/components/controls/OptionSelect";
import type { RosterImport } from "../../reducers/service/rosterImport";
import classes from "./ImportRosterModal.module.css";

type ColumnMappingProps = Pick<RosterImport, "dateColumn" | "rosterColumns"> & {
  header: string[];
  /**
   * A report carries one of the two choices, so the other must be left as it was. The headings in
   * it are exactly as in the sheet: "DATE " is shown trimmed but reported with its space, or it
   * would no longer match the header.
   */
  onChange: (choice: { dateColumn: string } | { rosterColumns: string[] }) => void;
};

/** Tells what the sheet's columns hold. */
export function ColumnMapping({ header, dateColumn, rosterColumns, onChange }: ColumnMappingProps): ReactElement {
  // Equal headings are chosen together.
  const headings = [...new Set(header)].map((heading) => ({ value: heading, label: heading.trim() || " - " }));
  return (
    <div className={classes.mapping}>
      <LabelledField label="Date column">
        {(id) => (
          <Select
            id={id}
            placeholder="Select date column"
            options={headings}
            value={dateColumn}
            onChange={(heading) => onChange({ dateColumn: heading })}
          />
        )}
      </LabelledField>
      <LabelledField label="Roster columns">
        {(id) => (
          <OptionSelect
            id={id}
            mode="multiple"
            placeholder="Select roster columns"
            options={headings}
            value={rosterColumns}
            onChange={(chosen) => onChange({ rosterColumns: chosen })}
          />
        )}
      </LabelledField>
    </div>
  );
}
