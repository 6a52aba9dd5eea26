import { Radio } from "antd";
import { type ReactElement, type ReactNode, useId } from "react";
import { InfoTip } from "../../../../common/components/controls/InfoTip";
import { classNames } from "../../../../common/utils/screen/styled";
import { ConfigurationField } from "../ConfigurationField";
import type { SettingState } from "./SettingMark";
import classes from "./settings.module.css";

type RadioSettingProps<Value> = SettingState & {
  label: string;
  /** Right after the label. */
  note?: ReactNode;
  /** `help` explains an option behind an icon. */
  options: readonly { value: Value; label: string; help?: ReactNode }[];
  /** One option under the other. */
  vertical?: boolean;
  /** None is chosen where it is none of the options'. */
  value: Value | null | undefined;
  disabled?: boolean;
  onChange: (value: Value) => void;
};

export const YES_OR_NO = [
  { value: true, label: "Yes" },
  { value: false, label: "No" },
] as const;

/** A setting with a few values. */
export function RadioSetting<Value extends string | number | boolean | null>(
  props: RadioSettingProps<Value>,
): ReactElement {
  const { label, note, options, vertical, value, disabled, onChange, ...state } = props;
  const id = useId();
  return (
    <ConfigurationField {...state}>
      <div className={classes.label}>
        <span id={id}>{label}</span> {note}
      </div>
      <Radio.Group
        name={id}
        aria-labelledby={id}
        className={classNames(classes.options, vertical && classes.vertical)}
        // Undefined, the toolkit would keep the former choice to itself.
        value={value ?? null}
        disabled={disabled}
        onChange={({ target }) => onChange(target.value)}
      >
        {options.map((option) => (
          <span key={String(option.value)} className={classes.option}>
            <Radio value={option.value}>{option.label}</Radio>
            {option.help && <InfoTip about={option.label}>{option.help}</InfoTip>}
          </span>
        ))}
      </Radio.Group>
    </ConfigurationField>
  );
}
