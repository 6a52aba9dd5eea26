import { type ReactElement, useId } from "react";
import { PlainSelect } from "../../../../common/components/controls/PlainSelect";
import { ConfigurationField } from "../ConfigurationField";
import classes from "./settings.module.css";

type NumberSettingProps = {
  label: string;
  /** Another setting above says the same: the label is only read out. */
  hideLabel?: boolean;
  choices: readonly number[];
  /** The sentence around it. */
  before?: string;
  after: string;
  value: number | null | undefined;
  onChange: (number: number) => void;
};

/** A setting that is one of a few numbers. */
export function NumberSetting(props: NumberSettingProps): ReactElement {
  const { label, hideLabel, choices, before, after, value, onChange } = props;
  const id = useId();
  const shown = String(value ?? "");
  const texts = choices.map(String);
  // What was set in another way is shown as it is.
  const options = texts.includes(shown) ? texts : [shown, ...texts];
  return (
    <ConfigurationField>
      <div className={hideLabel ? "visually-hidden" : classes.label}>
        <label htmlFor={id}>{label}</label>
      </div>
      <div className={classes.sentence}>
        {before}{" "}
        <PlainSelect
          id={id}
          options={options.map((text) => ({ value: text, label: text }))}
          value={shown}
          onChange={(text) => text && onChange(Number(text))}
        />{" "}
        {after}
      </div>
    </ConfigurationField>
  );
}
