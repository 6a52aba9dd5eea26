import type { ReactElement, ReactNode } from "react";
import { classNames } from "../../../../common/utils/screen/styled";
import { SettingMark, type SettingState } from "../settings/SettingMark";
import classes from "./OverridingStateLabel.module.css";

/** The name of a node or of a tab, marked where settings in it are the node's own. */
export function OverridingStateLabel({ children, ...state }: SettingState & { children: ReactNode }): ReactElement {
  return (
    <span className={classNames(classes.label, state.overriden && classes.overriden)}>
      <SettingMark {...state} />
      {children}
    </span>
  );
}
