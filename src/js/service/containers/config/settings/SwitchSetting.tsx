/*
 * Draws a labelled antd Switch inside a ConfigurationField and hands its new state straight to
 * `onChange`.
 */
import { Switch } from "antd";
import { type ReactElement, useId } from "react";
import { ConfigurationField } from "../ConfigurationField";
import classes from "./settings.module.css";

type SwitchSettingProps = {
  label: string;
  /** What the switch reads. */
  on: string;
  off: string;
  /**
   * Null and undefined show as off, the same as false.
   */
  value: boolean | null | undefined;
  disabled?: boolean;
  onChange: (on: boolean) => void;
};

/** A setting with two states that have names. */
export function SwitchSetting({ label, on, off, value, disabled, onChange }: SwitchSettingProps): ReactElement {
  // The label is a plain div, so the switch takes its name from it by this id, which differs for
  // each setting on the page.
  const id = useId();
  return (
    <ConfigurationField>
      <div id={id} className={classes.label}>
        {label}
      </div>
      <Switch
        aria-labelledby={id}
        checkedChildren={on}
        unCheckedChildren={off}
        checked={Boolean(value)}
        disabled={disabled}
        onChange={onChange}
      />
    </ConfigurationField>
  );
}
