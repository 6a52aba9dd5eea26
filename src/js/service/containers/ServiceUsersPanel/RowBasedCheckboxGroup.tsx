import type { ReactElement } from "react";
import { Checkbox } from "../../../common/components/Checkbox";
import type { Id } from "../../../common/records/UserRecord";
import classes from "./RowBasedCheckboxGroup.module.css";

type RowBasedCheckboxGroupProps = {
  title: string;
  options: { value: Id; label: string }[];
  value: Id[];
  onChange: (value: Id[]) => void;
};

/** One option on each line; any number of them can be ticked. */
export function RowBasedCheckboxGroup({ title, options, value, onChange }: RowBasedCheckboxGroupProps): ReactElement {
  const turn = (option: Id): void =>
    onChange(value.includes(option) ? value.filter((each) => each !== option) : [...value, option]);
  return (
    <fieldset className={classes.group}>
      <legend>{title}</legend>
      {options.map((option) => (
        <Checkbox key={option.value} checked={value.includes(option.value)} onChange={() => turn(option.value)}>
          {option.label}
        </Checkbox>
      ))}
    </fieldset>
  );
}
