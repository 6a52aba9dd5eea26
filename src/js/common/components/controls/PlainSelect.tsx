import type { ComponentProps, ReactElement } from "react";
import { classNames } from "../../utils/screen/styled";
import classes from "./PlainSelect.module.css";

type PlainSelectProps<Value extends string> = Omit<ComponentProps<"select">, "value" | "onChange"> & {
  options: { value: Value; label: string; disabled?: boolean }[];
  value: Value;
  onChange: (value: Value) => void;
};

/** One of a few things, chosen the browser's own way. What has to be searched or loaded takes the toolkit's select. */
export function PlainSelect<Value extends string>({
  options,
  onChange,
  className,
  ...attributes
}: PlainSelectProps<Value>): ReactElement {
  return (
    <select
      {...attributes}
      className={classNames(classes.select, className)}
      onChange={(event) => onChange(event.target.value as Value)}
    >
      {options.map(({ value, label, disabled }) => (
        <option key={value} value={value} disabled={disabled}>
          {label}
        </option>
      ))}
    </select>
  );
}
