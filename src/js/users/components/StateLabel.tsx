import type { ComponentProps, ReactElement } from "react";
import { classNames } from "../../common/utils/screen/styled";
import classes from "./StateLabel.module.css";

type StateLabelProps = Omit<ComponentProps<"button">, "type"> & {
  /** Grey without one. */
  tone?: "good" | "pending" | "bad";
};

/** What is true of a user, in a word; with `onClick` it can be changed. */
export function StateLabel({ tone, ...attributes }: StateLabelProps): ReactElement {
  const className = classNames(classes.label, tone && classes[tone]);
  if (attributes.onClick) return <button {...attributes} type="button" className={className} />;
  return <span {...(attributes as ComponentProps<"span">)} className={className} />;
}
