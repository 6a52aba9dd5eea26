import type { HTMLAttributes, ReactElement } from "react";
import { classNames, styled } from "../../utils/screen/styled";
import classes from "./AdminComponents.module.css";

/** What the management pages are laid out with. */
export const ManagerGrid = styled("div", classes.grid);

export function OrganisationName({ className, ...attributes }: HTMLAttributes<HTMLHeadingElement>): ReactElement {
  return <h1 {...attributes} className={classNames(classes.name, className)} />;
}

/** A line of short facts under the name. */
export const OrganisationDetails = styled("div", classes.details);
export const OrganisationDetailsComponent = styled("div", classes.detail);
