import type { ReactElement } from "react";
import { TextBox } from "../../../common/components/controls/TextBox";
import classes from "./ReportConfig.module.css";

type CountBoxProps = {
  "aria-label": string;
  value: number | string | null | undefined;
  hasError: boolean;
  disabled?: boolean;
  onChange: (typed: string) => void;
};

/** A number that stays as it is typed, and is marked when it is none. */
export function CountBox({ value, hasError, onChange, ...attributes }: CountBoxProps): ReactElement {
  return (
    <TextBox
      {...attributes}
      inputMode="numeric"
      className={classes.count}
      status={hasError ? "error" : undefined}
      aria-invalid={hasError}
      value={value ?? ""}
      onChange={({ target }) => onChange(target.value)}
    />
  );
}
