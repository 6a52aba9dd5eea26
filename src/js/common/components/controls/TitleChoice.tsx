import { Button } from "antd";
import type { ReactElement } from "react";
import { MaterialIcon } from "./MaterialIcon";
import classes from "./TitleChoice.module.css";

type TitleChoiceProps<Value extends string> = {
  /** An icon stands in place of the label, which still names the button. */
  options: readonly (readonly [value: Value, label: string, icon?: string])[];
  chosen?: string;
  onChoose: (value: Value) => void;
};

/** Buttons beside a panel's title, one of which is pressed. */
export function TitleChoice<Value extends string>(props: TitleChoiceProps<Value>): ReactElement {
  const { options, chosen, onChoose } = props;
  return (
    <>
      {options.map(([value, label, icon]) => (
        <Button
          key={value}
          type="text"
          size="small"
          className={classes.choice}
          aria-pressed={value === chosen}
          {...(icon && { "aria-label": label, title: label, icon: <MaterialIcon name={icon} /> })}
          onClick={() => onChoose(value)}
        >
          {!icon && label}
        </Button>
      ))}
    </>
  );
}
