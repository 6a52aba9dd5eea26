import type { ReactElement, ReactNode } from "react";
import { SettingMark, type SettingState } from "../settings/SettingMark";
import classes from "./OverridingStateLabel.module.css";

/** The name of a node or of a tab, marked where settings in it are the node's own. */
export function OverridingStateLabel({ children, ...state }: SettingState & { children: ReactNode }): ReactElement {
  const isMarked = state.overriden || state.inherited;
  return (
    <SettingMark {...state} as="span" className={isMarked ? classes.marked : undefined}>
      {children}
    </SettingMark>
  );
}
