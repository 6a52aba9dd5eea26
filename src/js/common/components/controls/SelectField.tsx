import { Select } from "antd";
import type { ReactElement } from "react";
import { SEARCHED_BY_LABEL } from "../../utils/texts/searchText";
import { LabelledField } from "./LabelledField";

type SelectFieldProps = {
  label: string;
  required?: boolean;
  options: { value: string; label: string }[];
  /** Empty when nothing is chosen. */
  value: string;
  onChange: (value: string) => void;
};

/** One of many things, found by its name. Its form checks whether something was chosen. */
export function SelectField({ label, required, options, value, onChange }: SelectFieldProps): ReactElement {
  return (
    <LabelledField label={label} required={required}>
      {(id) => (
        <Select<string>
          id={id}
          aria-required={required}
          allowClear
          showSearch={SEARCHED_BY_LABEL}
          options={options}
          value={value || null}
          onChange={(chosen) => onChange(chosen ?? "")}
        />
      )}
    </LabelledField>
  );
}
