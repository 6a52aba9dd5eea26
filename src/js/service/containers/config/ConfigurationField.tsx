/*
 * Lays out one setting and hands its origin flags to SettingMark, which wraps the label and
 * control as a div. The layout props are taken out first, so only those flags are passed on.
 */
import type { ReactElement, ReactNode } from "react";
import { classNames } from "../../../common/utils/screen/styled";
import classes from "./ConfigurationField.module.css";
import { SettingMark, type SettingState } from "./settings/SettingMark";

type ConfigurationFieldProps = SettingState & {
  inline?: boolean;
  compact?: boolean;
  /** A label and its control. */
  children: ReactNode;
};

/** One setting, with the mark that tells where it comes from. */
export function ConfigurationField({ inline, compact, children, ...state }: ConfigurationFieldProps): ReactElement {
  // Either flag is enough, so an inherited value gets the marked style just as an overriding one
  // does.
  const isMarked = state.overriden || state.inherited;
  return (
    <SettingMark
      {...state}
      as="div"
      className={classNames(
        classes.field,
        inline && classes.inline,
        compact && classes.compact,
        isMarked && classes.marked,
      )}
    >
      {children}
    </SettingMark>
  );
}
