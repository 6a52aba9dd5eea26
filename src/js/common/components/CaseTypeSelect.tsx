/*
 * Renders a native dropdown for filtering cases by type; it keeps no state, so the parent must
 * pass the new choice back through `selected`.
 */
import type { ReactElement } from "react";
import classes from "./CaseTypeSelect.module.css";

export type CaseTypeChoice = "AllTypes" | "CALL" | "VIDEO" | "TEXT";

/**
 * The change handler casts the DOM string to CaseTypeChoice, which holds because the options are
 * built from this list alone.
 */
const CHOICES: { value: CaseTypeChoice; label: string }[] = [
  { value: "AllTypes", label: "All types" },
  { value: "CALL", label: "Call" },
  { value: "VIDEO", label: "Video" },
  { value: "TEXT", label: "dEvedude" },
];

type CaseTypeSelectProps = {
  /** Every type, until one has been chosen. */
  selected?: CaseTypeChoice | null;
  /**
   * Gets the string "AllTypes", not null, when the filter is lifted.
   */
  onSelect: (type: CaseTypeChoice) => void;
};

/** Narrows a list of cases to one type. */
export function CaseTypeSelect({ selected, onSelect }: CaseTypeSelectProps): ReactElement {
  return (
    <select
      className={classes.select}
      aria-label="Case type"
      value={selected ?? "AllTypes"}
      onChange={(event) => onSelect(event.target.value as CaseTypeChoice)}
    >
      {CHOICES.map(({ value, label }) => (
        <option key={value} value={value}>
          {label}
        </option>
      ))}
    </select>
  );
}
