import { Button, type ButtonProps } from "antd";
import type { ReactElement } from "react";
import { classNames, styled } from "../../utils/screen/styled";
import classes from "./outcomeButtons.module.css";

/** What the action cells of tables are composed of. */
export const OutcomeContainer = styled("div", classes.container);
export const OutcomeButtonGroup = styled("span", classes.group);

/** A small icon; a child of class "dot" marks it at its corner. */
export function OutcomeButton({ className, ...props }: ButtonProps): ReactElement {
  return <Button size="small" type="text" {...props} className={classNames(classes.button, className)} />;
}

export function OutcomeButtonWithText({ className, ...props }: ButtonProps): ReactElement {
  return <OutcomeButton {...props} className={classNames(classes.withText, className)} />;
}
