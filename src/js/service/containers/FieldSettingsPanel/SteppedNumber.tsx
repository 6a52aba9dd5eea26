import { Button } from "antd";
import type { FocusEvent, ReactElement } from "react";
import { flushSync } from "react-dom";
import { LabelledField } from "../../../common/components/controls/LabelledField";
import { NumberBox } from "../../components/NumberBox";
import classes from "./FieldSettingsPanel.module.css";

type Step = { name: string; icon: string };

type SteppedNumberProps = {
  label: string;
  value: number | string | null | undefined;
  highest?: number;
  less: Step;
  more: Step;
  /** Unset, it stays empty until somebody comes to it; elsewhere that counts as 1. */
  startsEmpty?: boolean;
  onChange: (value: number) => void;
};

/** A whole number from 1, typed or stepped to. */
export function SteppedNumber(props: SteppedNumberProps): ReactElement {
  const { label, highest = Number.POSITIVE_INFINITY, less, more, startsEmpty, onChange } = props;
  const value = Number(props.value) || 0;
  const change = (given: number): void => onChange(Math.max(1, Math.min(Math.trunc(given) || 1, highest)));

  function begin({ target }: FocusEvent<HTMLInputElement>): void {
    if (!startsEmpty || value) return;
    flushSync(() => change(1));
    // What is typed next replaces it; a press of the mouse puts its cursor there only after this.
    target.select();
    setTimeout(() => target.select());
  }

  const step = ({ name, icon }: Step, by: -1 | 1, disabled: boolean): ReactElement => (
    <Button
      type="text"
      size="small"
      title={name}
      aria-label={name}
      icon={<i className={`fa fa-${icon}`} aria-hidden="true" />}
      disabled={disabled}
      onClick={() => change(value + by)}
    />
  );

  return (
    <LabelledField label={label}>
      {(id) => (
        <div className={classes.stepped}>
          {step(less, -1, value === 1)}
          <NumberBox
            id={id}
            min={1}
            value={value || (startsEmpty ? null : 1)}
            onChange={(typed) => change(Number(typed))}
            onFocus={begin}
          />
          {step(more, 1, value >= highest)}
        </div>
      )}
    </LabelledField>
  );
}
