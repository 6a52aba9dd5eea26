import type { ReactElement } from "react";
import { CustomTooltip } from "../../../../common/components/controls/CustomTooltip";
import { classNames } from "../../../../common/utils/screen/styled";
import classes from "./SettingMark.module.css";

/** Whether a node takes a setting from the node above it, or has one of its own. */
export type SettingState = { overriden?: boolean; inherited?: boolean };

/** In the corner of what it marks, which has to be positioned. A setting that is both counts as the node's own. */
export function SettingMark({ overriden, inherited }: SettingState): ReactElement | null {
  if (!overriden && !inherited) return null;
  const title = overriden ? "Overriden settings" : "Inherited settings";
  return (
    <CustomTooltip title={title}>
      <span role="img" aria-label={title} className={classNames(classes.mark, !overriden && classes.inherited)} />
    </CustomTooltip>
  );
}
