import { Checkbox, type CheckboxProps } from "antd";
import type { ReactElement } from "react";
import { classNames } from "../utils/styled";
import classes from "./Statement.module.css";

/** Something that a person agrees to: the box stands beside the first line of its text. */
export function Statement({ className, ...attributes }: CheckboxProps): ReactElement {
  return <Checkbox {...attributes} className={classNames(classes.statement, className)} />;
}
