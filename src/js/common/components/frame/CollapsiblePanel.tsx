/*
 * Draws a heading over a body and, if asked to, lets a press on the heading fold the body away.
 * useCollapsed holds the folded state; the props only settle how it starts and when it starts
 * over. Without collapsible the heading is a plain div, so nothing in the panel can fold it.
 */
import type { CSSProperties, ReactElement, ReactNode } from "react";
import { classNames } from "../../utils/screen/styled";
import { useCollapsed } from "../../utils/screen/useCollapsed";
import classes from "./CollapsiblePanel.module.css";

type CollapsiblePanelProps = {
  header: ReactNode;
  collapsible?: boolean;
  /** A collapsible panel starts folded without it. */
  defaultExpanded?: boolean;
  /** With each change of this it starts anew. */
  startOver?: unknown;
  highlightedHeader?: boolean;
  /** The heading's background, before `highlightedHeader`; the body then has no border. */
  headerColor?: string;
  /** Of the heading's text. */
  color?: string;
  noPadding?: boolean;
  className?: string;
  style?: CSSProperties;
  children?: ReactNode;
};

/** A panel with a coloured heading. */
export function CollapsiblePanel({
  header,
  collapsible = false,
  defaultExpanded = false,
  startOver,
  highlightedHeader,
  headerColor,
  color,
  noPadding,
  className,
  style,
  children,
}: CollapsiblePanelProps): ReactElement {
  // Collapsible alone gives true and starts folded; with defaultExpanded it gives false. A panel
  // that isn't collapsible gets false too, whatever defaultExpanded says, and so starts open.
  const [collapsed, toggle] = useCollapsed({ defaultCollapsed: collapsible && !defaultExpanded, startOver });
  // Inline styles win over the classes, and an undefined colour leaves the stylesheet's own in
  // place.
  const colours = { background: headerColor, color };
  // Folding only adds a class to the body. The children stay mounted, so what is typed or loaded
  // in them outlasts it.
  return (
    <section
      className={classNames(
        classes.panel,
        highlightedHeader && classes.highlighted,
        headerColor && classes.ownColour,
        className,
      )}
      style={style}
    >
      {collapsible ? (
        <h2>
          <button type="button" className={classes.header} style={colours} aria-expanded={!collapsed} onClick={toggle}>
            {header}
            <span className={classes.marker} aria-hidden="true">
              {collapsed ? "▼" : "▲"}
            </span>
          </button>
        </h2>
      ) : (
        <div className={classes.header} style={colours}>
          {header}
        </div>
      )}
      <div className={classNames(classes.body, noPadding && classes.noPadding, collapsed && classes.collapsed)}>
        {children}
      </div>
    </section>
  );
}
