/*
 * Draws a button that holds only an icon hidden from screen readers, so a caller has to name it
 * with an aria-label.
 */
import type { ComponentProps, ReactElement } from "react";
import { classNames } from "../../../utils/screen/styled";
import classes from "./BarButton.module.css";

type BarButtonProps = ComponentProps<"button"> & {
  /** A font-awesome class. */
  icon: string;
};

export function BarButton({ icon, className, ...attributes }: BarButtonProps): ReactElement {
  // The type comes before the spread and can be overridden; className comes after it, so a
  // caller's classes join the button's own.
  return (
    <button type="button" {...attributes} className={classNames(classes.button, className)}>
      <i className={`fa ${icon}`} aria-hidden="true" />
    </button>
  );
}
