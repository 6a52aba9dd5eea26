/*
 * Draws one small button per option and marks the chosen one through aria-pressed; the choice
 * itself is kept by the parent.
 */
import { Button } from "antd";
import type { ReactElement } from "react";
import classes from "./Dashboard.module.css";

type TitleChoiceProps<Value extends string> = {
  options: readonly (readonly [value: Value, label: string])[];
  /**
   * Any string is accepted, not just one of the values; if it matches no option, no button is
   * pressed.
   */
  chosen: string;
  onChoose: (value: Value) => void;
};

/** Buttons beside a panel's title, one of which is pressed. */
export function TitleChoice<Value extends string>(props: TitleChoiceProps<Value>): ReactElement {
  const { options, chosen, onChoose } = props;
  return (
    <>
      {options.map(([value, label]) => (
        <Button
          key={value}
          type="text"
          size="small"
          className={classes.sort}
          aria-pressed={value === chosen}
          onClick={() => onChoose(value)}
        >
          {label}
        </Button>
      ))}
    </>
  );
}
