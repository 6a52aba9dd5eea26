/*
 * Lays out one tile of the headline row. The lines of text go into a link or a plain block, which
 * may be wrapped in a popover, and the tile's column holds the result. The styled pieces turn
 * flags such as `warning` into class names.
 */
import { Popover } from "antd";
import type { HTMLAttributes, ReactElement, ReactNode } from "react";
import { trackEvent } from "../../../common/mixpanel";
import { styled } from "../../../common/utils/screen/styled";
import classes from "./HeadlineStatistics.module.css";

export const FlexRow = styled("div", classes.row);
const HeadlineCol = styled("div", classes.tile, { horizontal: classes.horizontal });
const Figure = styled("div", classes.figure, { warning: classes.warning });

type HeadlineProps = {
  title: string;
  /** On narrow screens what stands below says enough. */
  titleClassName?: string;
  number: ReactNode;
  unit?: string;
  subtitle?: ReactNode;
  footer?: ReactNode;
  warning?: boolean;
  href?: string;
  /** Explains the figure. */
  overlay?: ReactNode;
  /** As wide as the screen, unless that is a large one. */
  horizontal?: boolean;
};

/** One figure of the specialist's work. */
export function Headline(props: HeadlineProps): ReactElement {
  const { title, titleClassName, number, unit, subtitle, footer, warning, href, overlay, horizontal } = props;
  // The number is rendered as it comes: 0 is shown, while an undefined one leaves the unit
  // standing alone. The other parts are left out when empty or false.
  const lines = (
    <>
      <div className={titleClassName}>{title}</div>
      <Figure warning={warning}>
        {number}
        {unit && <small> {unit}</small>}
      </Figure>
      {subtitle && <div className={classes.subtitle}>{subtitle}</div>}
      {footer && <div className={classes.footer}>{footer}</div>}
    </>
  );
  // Link and block share these. The title doubles as the tracked type, so rewording a title
  // changes what is tracked. Clicks on controls inside the tile bubble up to here as well, unless
  // they are stopped on the way.
  const attributes: HTMLAttributes<HTMLElement> = {
    className: classes.content,
    onClick: () => trackEvent("On Click HeadLine", { type: title }),
  };
  const content = href ? (
    <a href={href} {...attributes}>
      {lines}
    </a>
  ) : (
    <div {...attributes}>{lines}</div>
  );
  return (
    <HeadlineCol horizontal={horizontal}>
      {overlay ? (
        <Popover
          content={overlay}
          placement="bottom"
          trigger={["hover", "focus"]}
          styles={{ container: { maxWidth: 200 } }}
        >
          {content}
        </Popover>
      ) : (
        content
      )}
    </HeadlineCol>
  );
}
