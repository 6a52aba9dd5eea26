import type { ButtonHTMLAttributes, ReactElement } from "react";
import { classNames } from "../../utils/screen/styled";
import classes from "./RoundButton.module.css";

type RoundButtonProps = ButtonHTMLAttributes<HTMLButtonElement> & {
  size?: "small";
  /** Without effect: where it stands is up to what holds it. */
  staticPosition?: boolean;
};

/** A white circle with an icon; without anything to do it is a badge. */
export function RoundButton({
  size,
  staticPosition: _static,
  className,
  ...attributes
}: RoundButtonProps): ReactElement {
  const look = classNames(classes.circle, size === "small" && classes.small, className);
  if (!attributes.onClick) return <span className={look}>{attributes.children}</span>;
  return <button type="button" {...attributes} className={look} />;
}
