import { type InputHTMLAttributes, type ReactElement, type ReactNode, useId } from "react";
import { TextBox } from "../../../../common/components/controls/TextBox";
import { useTypedText } from "../../../../common/utils/typing/useTypedText";
import { ConfigurationField } from "../ConfigurationField";
import type { SettingState } from "./SettingMark";
import classes from "./settings.module.css";

type TextSettingProps = SettingState &
  Pick<InputHTMLAttributes<HTMLInputElement>, "maxLength" | "placeholder" | "type" | "min" | "disabled"> & {
    label: string;
    /** Right after the label. */
    note?: ReactNode;
    /** In force for the node. */
    value: string | number | null | undefined;
    multiline?: boolean;
    /** Not there for what can only be read. */
    onChange?: (text: string) => void;
  };

/** A setting that is typed. */
export function TextSetting(props: TextSettingProps): ReactElement {
  const { label, note, value, multiline, onChange, overriden, inherited, ...attributes } = props;
  const id = useId();
  const field = { ...attributes, id, ...useTypedText(value, onChange) };
  return (
    <ConfigurationField overriden={overriden} inherited={inherited}>
      <div className={classes.label}>
        <label htmlFor={id}>{label}</label> {note}
      </div>
      {multiline ? (
        <textarea rows={3} {...field} className={classes.text} />
      ) : (
        <TextBox {...field} className={classes.line} />
      )}
    </ConfigurationField>
  );
}

/** For a text that counts as none while it is blank. */
export const textOrNone = (text: string): string | null => (text.trim() ? text : null);

/** An emptied field has no number, and no count is below nothing. */
export const countOrNone = (text: string): number | null => (/^\d+$/.test(text) ? Number(text) : null);
