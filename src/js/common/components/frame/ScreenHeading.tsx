import { type HTMLAttributes, type ReactElement, useLayoutEffect, useRef } from "react";
import { classNames } from "../../utils/screen/styled";
import { lastPressAt } from "../../utils/session/lastPress";
import classes from "./ScreenHeading.module.css";

type ScreenHeadingProps = HTMLAttributes<HTMLHeadingElement> & {
  level?: "h1" | "h2";
  /** Takes the focus even from a control that is still there. */
  always?: boolean;
};

/**
 * The name of a screen, or of a step. The control that led here went with the former one: then the heading takes the
 * focus, so that it is read out and the keyboard goes on from there. A screen that changes its name needs a `key`.
 */
export function ScreenHeading({
  level: Heading = "h1",
  always = false,
  className,
  ...attributes
}: ScreenHeadingProps): ReactElement {
  const heading = useRef<HTMLHeadingElement>(null);
  // Before a dialog that closes gives the focus back to some control beside the screen.
  useLayoutEffect(() => {
    const isLost = lastPressAt() > 0 && document.activeElement === document.body;
    if (isLost || always) heading.current?.focus({ preventScroll: true });
  }, [always]);
  return <Heading {...attributes} ref={heading} tabIndex={-1} className={classNames(classes.heading, className)} />;
}
