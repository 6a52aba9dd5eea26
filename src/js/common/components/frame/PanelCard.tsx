/*
 * Draws a card with a heading, a body that folds away and a footer, and lets its caller fill the
 * far end of the heading. One collapsed value from a hook sets the look of the heading and of the
 * body, and is handed to the caller's controls together with the toggle, so these cannot disagree.
 * The children are rendered whether the card is folded or loading; neither takes them out of the
 * tree.
 */
import { Button, Spin } from "antd";
import type { CSSProperties, ReactElement, ReactNode } from "react";
import { styled } from "../../utils/screen/styled";
import { type Collapsing, useCollapsed } from "../../utils/screen/useCollapsed";
import { Icon } from "../controls/Icon";
import classes from "./PanelCard.module.css";

const DashboardPanelContainer = styled("div", classes.panel);
const DashboardPanelHeading = styled("div", `dashboard-header ${classes.heading}`, { expanded: classes.expanded });
const HeaderButtons = styled("div", classes.controls);
const SpinContainer = styled("div", classes.busy);
const CollapsibleContainer = styled("div", classes.body, { collapsed: classes.collapsed });
const DashboardContent = styled("div", classes.content);
const FooterContainer = styled("div", classes.footerRow);
const Footer = styled("div", classes.footer);

/** What both dashboard panels take. */
export type PanelProps = Collapsing & {
  /**
   * With `collapsible` it is put inside a button, so it must not hold a link or button of its own
   * then.
   */
  title: ReactNode;
  /**
   * Makes the title a toggle, no more than that: `controls` gets the toggle in any case.
   */
  collapsible?: boolean;
  moreAction?: (() => void) | null;
  footer?: ReactNode;
  children?: ReactNode;
};

type PanelCardProps = PanelProps & {
  /** Right after the title. */
  badge?: ReactNode;
  /** At the other end of the heading. */
  controls: (collapsed: boolean, toggle: () => void) => ReactNode;
  lineHeight?: CSSProperties["lineHeight"];
  loading?: boolean;
  /** The footer comes before the button for more. */
  footerFirst?: boolean;
};

/** The card that both dashboard panels are; they differ in what stands around its content. */
export function PanelCard({
  title,
  collapsible,
  moreAction,
  footer,
  children,
  badge,
  controls,
  lineHeight = "35px",
  loading,
  footerFirst = false,
  ...collapsing
}: PanelCardProps): ReactElement {
  // What is left of the props after the card's own are taken out goes to the hook as it is, so a
  // new option of `Collapsing` needs no change here.
  const [collapsed, toggle] = useCollapsed(collapsing);
  // Made once and placed before or after the footer by `footerFirst`. Without an action it is
  // empty, and without a footer as well the whole row is left out.
  const moreButton = moreAction && <MoreButton onClick={moreAction} />;
  return (
    <DashboardPanelContainer aria-busy={loading}>
      {loading && (
        <SpinContainer role="status" aria-label="Loading">
          <Spin size="large" />
        </SpinContainer>
      )}
      <DashboardPanelHeading expanded={!collapsed} style={{ lineHeight }}>
        <h2 className={classes.title}>
          {collapsible ? (
            <button type="button" className={classes.toggle} aria-expanded={!collapsed} onClick={toggle}>
              {title}
            </button>
          ) : (
            title
          )}
        </h2>
        {badge}
        <HeaderButtons>{controls(collapsed, toggle)}</HeaderButtons>
      </DashboardPanelHeading>
      <CollapsibleContainer collapsed={collapsed}>
        <DashboardContent>{children}</DashboardContent>
        {(moreAction || footer) && (
          <FooterContainer>
            {!footerFirst && moreButton}
            {footer && <Footer>{footer}</Footer>}
            {footerFirst && moreButton}
          </FooterContainer>
        )}
      </CollapsibleContainer>
    </DashboardPanelContainer>
  );
}

function MoreButton({ onClick }: { onClick: () => void }): ReactElement {
  return (
    <Button size="small" title="Show more" aria-label="Show more" onClick={onClick}>
      <Icon type="launch" width={15} height={15} />
    </Button>
  );
}
