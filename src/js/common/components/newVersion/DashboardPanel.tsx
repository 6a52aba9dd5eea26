import type { ReactElement, ReactNode } from "react";
import { useCollapsed } from "../../utils/useCollapsed";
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
} from "../dashboardPanelBlocks";

type DashboardPanelProps = {
  title: ReactNode;
  /** Always shown. */
  titleButton?: ReactNode;
  collapsible?: boolean;
  defaultCollapsed?: boolean;
  onExpanded?: () => void;
  onCollapsed?: () => void;
  moreAction?: (() => void) | null;
  footer?: ReactNode;
  children?: ReactNode;
};

/** A titled card of a management page, folded by its title alone. */
export function DashboardPanel({
  title,
  titleButton,
  collapsible,
  moreAction,
  footer,
  children,
  ...collapsing
}: DashboardPanelProps): ReactElement {
  const [collapsed, toggle] = useCollapsed(collapsing);
  return (
    <DashboardPanelContainer>
      <DashboardPanelHeading expanded={!collapsed} style={{ lineHeight: "35px" }}>
        <PanelTitle title={title} collapsed={collapsed} onToggle={collapsible ? toggle : undefined} />
        <HeaderButtons>{titleButton}</HeaderButtons>
      </DashboardPanelHeading>
      <CollapsibleContainer collapsed={collapsed}>
        <DashboardContent>{children}</DashboardContent>
        {(moreAction || footer) && (
          <FooterContainer>
            {footer && <Footer>{footer}</Footer>}
            {moreAction && <MoreButton onClick={moreAction} />}
          </FooterContainer>
        )}
      </CollapsibleContainer>
    </DashboardPanelContainer>
  );
}
