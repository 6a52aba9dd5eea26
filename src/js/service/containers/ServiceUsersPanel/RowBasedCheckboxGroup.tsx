/*
 * Draws a titled group of checkboxes whose ticks come wholly from the value passed in, so a click
 * shows only once the parent hands the new list back.
 */
import type { ReactElement } from "react";
import { Checkbox } from "../../../common/components/controls/Checkbox";
import { FieldGroup } from "../../../common/components/controls/FieldGroup";
import type { Id } from "../../../common/records/people/UserRecord";
import { toggled } from "../../../common/utils/store/toggled";
import classes from "./RowBasedCheckboxGroup.module.css";

type RowBasedCheckboxGroupProps = {
  title: string;
  options: { value: Id; label: string }[];
  value: Id[];
  /**
   * Gets the whole list after the click, not just the option: from 51, ticking 52 gives 51 and 52,
   * while unticking 51 gives an empty list.
   */
  onChange: (value: Id[]) => void;
};

/** One option on each line; any number of them can be ticked. */
export function RowBasedCheckboxGroup({ title, options, value, onChange }: RowBasedCheckboxGroupProps): ReactElement {
  return (
    <FieldGroup label={title} className={classes.group}>
      {options.map((option) => (
        <Checkbox
          key={option.value}
          checked={value.includes(option.value)}
          onChange={() => onChange(toggled(value, option.value))}
        >
          {option.label}
        </Checkbox>
      ))}
    </FieldGroup>
  );
}
