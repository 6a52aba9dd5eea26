/*
 * Puts an info button on the page whose tooltip shows the children, on hover or keyboard focus.
 */
import type { TooltipProps } from "antd";
import type { ReactElement, ReactNode } from "react";
import { CustomTooltip } from "./CustomTooltip";
import classes from "./InfoTip.module.css";

type InfoTipProps = Pick<TooltipProps, "placement" | "styles" | "trigger"> & { about: string; children: ReactNode };

/** An explanation behind an icon. */
export function InfoTip({ about, children, ...tooltip }: InfoTipProps): ReactElement {
  // A trigger from the caller replaces the default because it is spread later; the title comes
  // last and is always the children.
  return (
    <CustomTooltip trigger={["hover", "focus"]} {...tooltip} title={children}>
      <button type="button" className={`fa fa-info-circle ${classes.tip}`} aria-label={`About "${about}"`} />
    </CustomTooltip>
  );
}
