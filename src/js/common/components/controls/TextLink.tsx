/*
 * Draws the toolkit's button as a link, unless the caller passes another type, and joins the
 * caller's class to its own.
 */
import { Button, type ButtonProps } from "antd";
import type { ReactElement } from "react";
import { classNames } from "../../utils/screen/styled";
import classes from "./TextLink.module.css";

/** Does something, from within a sentence. */
export function TextLink({ className, ...attributes }: ButtonProps): ReactElement {
  return <Button type="link" {...attributes} className={classNames(classes.link, className)} />;
}
