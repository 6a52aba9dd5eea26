/*
 * Adds a badge and a row of controls to PanelCard, which gets everything else unchanged. The
 * controls are a function of the collapsed state and a toggle, so the state stays with the card
 * and only the buttons are decided here.
 */
import { Button } from "antd";
import type { CSSProperties, ReactElement, ReactNode } from "react";
import classes from "./DashboardPanel.module.css";
import { PanelCard, type PanelProps } from "./frame/PanelCard";

type DashboardPanelProps = PanelProps & {
  /** Shown while the panel is open. */
  titleButtons?: ReactNode;
  loading?: boolean;
  /** Of the heading. */
  lineHeight?: CSSProperties["lineHeight"];
  isIntermediateService?: boolean;
};

/** A titled card of a dashboard. */
export function DashboardPanel({ titleButtons, isIntermediateService, ...panel }: DashboardPanelProps): ReactElement {
  // The caller's buttons go while the panel is collapsed. The chevron needs `collapsible`, so a
  // fixed panel shows no toggle.
  const controls = (collapsed: boolean, toggle: () => void): ReactNode => (
    <>
      {!collapsed && titleButtons && <div className={classes.buttons}>{titleButtons}</div>}
      {panel.collapsible && (
        // The title does the same for the keyboard.
        <Button
          type="text"
          size="small"
          tabIndex={-1}
          aria-label={collapsed ? "Expand" : "Collapse"}
          icon={<i className={`fa fa-chevron-${collapsed ? "down" : "up"}`} />}
          onClick={toggle}
        />
      )}
    </>
  );
  // The badge and controls follow the spread, so they win over any of the same name in `panel`.
  return (
    <PanelCard
      {...panel}
      badge={isIntermediateService && <span className={classes.badge}>This is now an Intermediate Service</span>}
      controls={controls}
    />
  );
}
