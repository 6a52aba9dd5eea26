import type { ComponentProps, ReactElement } from "react";
import { classNames } from "../../utils/screen/styled";
import classes from "./SearchWell.module.css";

/** The framed area in which a search stands. */
export function SearchWell({ className, ...attributes }: ComponentProps<"div">): ReactElement {
  return <div {...attributes} className={classNames(classes.well, className)} />;
}
