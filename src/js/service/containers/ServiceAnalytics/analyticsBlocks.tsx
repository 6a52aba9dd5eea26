import { Tabs, type TabsProps } from "antd";
import type { ReactElement, ReactNode, TableHTMLAttributes } from "react";
import { classNames, styled } from "../../../common/utils/screen/styled";
import classes from "./analyticsBlocks.module.css";

/** Holds `InformationRow`s. */
export function InformationTable({ className, ...attributes }: TableHTMLAttributes<HTMLTableElement>): ReactElement {
  return <table {...attributes} className={classNames(classes.information, className)} />;
}

/** A heading and its value. */
export function InformationRow({ heading, children }: { heading: ReactNode; children: ReactNode }): ReactElement {
  return (
    <tr>
      <th scope="row">{heading}</th>
      <td>{children}</td>
    </tr>
  );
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
