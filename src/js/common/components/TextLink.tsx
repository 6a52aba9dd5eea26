import { Button, type ButtonProps } from "antd";
import type { ReactElement } from "react";
import classes from "./TextLink.module.css";

/** Does something, from within a sentence. */
export function TextLink(attributes: ButtonProps): ReactElement {
  return <Button type="link" className={classes.link} {...attributes} />;
}
