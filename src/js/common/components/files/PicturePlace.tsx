import type { ComponentProps, ReactElement } from "react";
import { classNames } from "../../utils/screen/styled";
import classes from "./PicturePlace.module.css";

/** Where a picture is, or will be: a press chooses it. */
export function PicturePlace({ className, ...attributes }: ComponentProps<"button">): ReactElement {
  return <button {...attributes} type="button" className={classNames(classes.place, className)} />;
}
