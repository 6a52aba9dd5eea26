import { Button, Spin } from "antd";
import type { CSSProperties, ReactElement, ReactNode } from "react";
import { useCollapsed } from "../utils/useCollapsed";
import classes from "./DashboardPanel.module.css";
import {
  CollapsibleContainer,
  DashboardContent,
  DashboardPanelContainer,
  DashboardPanelHeading,
  Footer,
  FooterContainer,
  HeaderButtons,
  MoreButton,
  PanelTitle,
  SpinContainer,
} from "./dashboardPanelBlocks";

type DashboardPanelProps = {
  title: ReactNode;
  /** Shown while the panel is open. */
  titleButtons?: ReactNode;
  collapsible?: boolean;
  defaultCollapsed?: boolean;
  onExpanded?: () => void;
  onCollapsed?: () => void;
  moreAction?: (() => void) | null;
  footer?: ReactNode;
  loading?: boolean;
  /** Of the heading. */
  lineHeight?: CSSProperties["lineHeight"];
  isIntermediateService?: boolean;
  children?: ReactNode;
};

/** A titled card of a dashboard. */
export function DashboardPanel({
  title,
  titleButtons,
  collapsible,
  moreAction,
  footer,
  loading,
  lineHeight = "35px",
  isIntermediateService,
  children,
  ...collapsing
}: DashboardPanelProps): ReactElement {
  const [collapsed, toggle] = useCollapsed(collapsing);
  return (
    <DashboardPanelContainer aria-busy={loading}>
      {loading && (
        <SpinContainer role="status" aria-label="Loading">
          <Spin size="large" />
        </SpinContainer>
      )}
      <DashboardPanelHeading expanded={!collapsed} style={{ lineHeight }}>
        <PanelTitle title={title} collapsed={collapsed} onToggle={collapsible ? toggle : undefined} />
        {isIntermediateService && <span className={classes.badge}>This is now an Intermediate Service</span>}
        <HeaderButtons>
          {!collapsed && titleButtons}
          {collapsible && (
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
        </HeaderButtons>
      </DashboardPanelHeading>
      <CollapsibleContainer collapsed={collapsed}>
        <DashboardContent>{children}</DashboardContent>
        {(moreAction || footer) && (
          <FooterContainer>
            {moreAction && <MoreButton onClick={moreAction} />}
            {footer && <Footer>{footer}</Footer>}
          </FooterContainer>
        )}
      </CollapsibleContainer>
    </DashboardPanelContainer>
  );
}
