import { Tabs, type TabsProps } from "antd";
import type { ReactElement, TableHTMLAttributes } from "react";
import { classNames, styled } from "../../../common/utils/styled";
import classes from "./analyticsBlocks.module.css";

/** Rows of a heading and its value. */
export function InformationTable({ className, ...attributes }: TableHTMLAttributes<HTMLTableElement>): ReactElement {
  return <table {...attributes} className={classNames(classes.information, className)} />;
}

/** The toolkit's tab strip with compact headings. */
export function StyledTabs({ className, ...props }: TabsProps): ReactElement {
  return <Tabs {...props} className={classNames(classes.tabs, className)} />;
}

/** Holds tables of cases with their controls. */
export const CasesTableContainer = styled("div", classes.cases);

/** One person of a list to choose from. */
export const Person = styled("div", classes.person, { removed: classes.removed });
export const PersonName = styled("div", classes.personName);

/** A caption and the select of what to compare with, at the right of a chart. */
export const ComparisonButtons = styled("div", classes.comparison);
