import type { ButtonHTMLAttributes, CSSProperties, HTMLAttributes, ReactElement } from "react";
import { classNames } from "../../../common/utils/screen/styled";
import classes from "./StyledButtonGroup.module.css";

type StyledButtonGroupProps = HTMLAttributes<HTMLDivElement> & {
  /** What the active button is filled with; the accent colour without it. */
  activeColor?: string;
};

/** A wrapping row of small `ChoiceButton`s of equal width. */
export function StyledButtonGroup({
  activeColor,
  className,
  style,
  ...attributes
}: StyledButtonGroupProps): ReactElement {
  const colour = activeColor && ({ "--active": activeColor } as CSSProperties);
  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset does not wrap its content
    <div
      role="group"
      {...attributes}
      className={classNames(classes.group, className)}
      style={{ ...colour, ...style }}
    />
  );
}

type ChoiceButtonProps = ButtonHTMLAttributes<HTMLButtonElement> & { active: boolean };

export function ChoiceButton({ active, className, ...attributes }: ChoiceButtonProps): ReactElement {
  return (
    <button type="button" {...attributes} className={classNames(classes.button, className)} aria-pressed={active} />
  );
}
