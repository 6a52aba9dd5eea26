import type { ReactElement } from "react";
import { LabelledField } from "../../../common/components/LabelledField";
import { TextBox } from "../../../common/components/TextBox";
import { useTypedText } from "../../../common/utils/useTypedText";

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

/** Blanks around a text are no part of it, and yet stand in the field until it is left: the next word may follow. */
export function SettingText(props: SettingTextProps): ReactElement {
  const { label, required, placeholder, disabled, error, value, onChange } = props;
  const field = useTypedText(value, (typed) => onChange(typed.trim()));
  return (
    <LabelledField label={label} required={required} error={error}>
      {(id) => (
        // The browser would offer the administrator's own.
        <TextBox
          id={id}
          autoComplete="off"
          aria-required={required}
          placeholder={placeholder}
          disabled={disabled}
          {...field}
        />
      )}
    </LabelledField>
  );
}
