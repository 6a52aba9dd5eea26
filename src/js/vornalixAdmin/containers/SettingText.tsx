/*
 * A controlled one-line field: the caller holds the text and gets changes back through onChange,
 * while LabelledField hands over the id that ties its label to the box. A non-empty error goes to
 * LabelledField and also sets the box's status; false or an empty string leaves the box plain.
 */
import type { ReactElement } from "react";
import { LabelledField } from "../../common/components/controls/LabelledField";
import { TrimmedBox } from "./TrimmedBox";

type SettingTextProps = {
  label: string;
  required?: boolean;
  placeholder?: string;
  disabled?: boolean;
  /** What is wrong with it. */
  error?: string | false;
  value: string;
  onChange: (value: string) => void;
};

/** One line of text with its label. */
export function SettingText(props: SettingTextProps): ReactElement {
  const { label, required, placeholder, disabled, error, value, onChange } = props;
  return (
    <LabelledField label={label} required={required} error={error}>
      {(id) => (
        <TrimmedBox
          id={id}
          aria-required={required}
          placeholder={placeholder}
          disabled={disabled}
          status={error ? "error" : undefined}
          value={value}
          onChange={onChange}
        />
      )}
    </LabelledField>
  );
}
