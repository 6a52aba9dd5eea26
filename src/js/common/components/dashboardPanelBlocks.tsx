/*
 * Supplies the styled pieces and two small controls from which a dashboard panel is put together.
 * Nothing here remembers whether a panel is open: the caller holds that state and hands it to the
 * heading, the title and the body separately, so the three have to be kept in step.
 */
import { Button } from "antd";
import type { ReactElement, ReactNode } from "react";
import { styled } from "../utils/styled";
import classes from "./DashboardPanel.module.css";
import { Icon } from "./Icon";

/** What both dashboard panels are composed of. */
export const DashboardPanelContainer = styled("div", classes.panel);
/**
 * Takes the opposite of what `CollapsibleContainer` and `PanelTitle` take: `expanded` here is
 * `!collapsed` there.
 */
export const DashboardPanelHeading = styled("div", `dashboard-header ${classes.heading}`, {
  expanded: classes.expanded,
});
export const HeaderButtons = styled("div", classes.controls);
export const SpinContainer = styled("div", classes.busy);
export const CollapsibleContainer = styled("div", classes.body, { collapsed: classes.collapsed });
export const DashboardContent = styled("div", classes.content);
export const FooterContainer = styled("div", classes.footerRow);
export const Footer = styled("div", classes.footer);

type PanelTitleProps = { title: ReactNode; collapsed: boolean; onToggle?: () => void };

/**
 * Without `onToggle` the title is plain text in the heading, and `collapsed` has no effect.
 */
export function PanelTitle({ title, collapsed, onToggle }: PanelTitleProps): ReactElement {
  return (
    <h3 className={classes.title}>
      {onToggle ? (
        <button type="button" className={classes.toggle} aria-expanded={!collapsed} onClick={onToggle}>
          {title}
        </button>
      ) : (
        title
      )}
    </h3>
  );
}

export function MoreButton({ onClick }: { onClick: () => void }): ReactElement {
  return (
    <Button size="small" title="Show more" aria-label="Show more" onClick={onClick}>
      <Icon type="launch" width={15} height={15} />
    </Button>
  );
}
