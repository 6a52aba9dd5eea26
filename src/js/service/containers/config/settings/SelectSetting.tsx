import { Select, type SelectProps } from "antd";
import { type ReactElement, useId } from "react";
import { SEARCHED_BY_LABEL } from "../../../../common/utils/texts/searchText";
import { ConfigurationField } from "../ConfigurationField";
import classes from "./settings.module.css";

type SelectSettingProps = Required<Pick<SelectProps<string>, "options" | "onChange">> &
  Pick<SelectProps<string>, "value" | "disabled"> & {
    label: string;
    /** Under the field. */
    hint?: string;
  };

/** A setting that is found in a list by typing. */
export function SelectSetting({ label, hint, ...select }: SelectSettingProps): ReactElement {
  const id = useId();
  return (
    <ConfigurationField>
      <div className={classes.label}>
        <label htmlFor={id}>{label}</label>
      </div>
      <Select<string>
        {...select}
        id={id}
        className={classes.line}
        // Disabled, it still has to be read. Otherwise the toolkit hides it behind what is typed.
        styles={select.disabled ? { content: { color: "var(--text)" } } : undefined}
        showSearch={SEARCHED_BY_LABEL}
      />
      {hint && <small className={classes.hint}>{hint}</small>}
    </ConfigurationField>
  );
}
