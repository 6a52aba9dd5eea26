import { Tabs, type TabsProps } from "antd";
import type { ReactElement } from "react";
import { classNames } from "../../../utils/screen/styled";
import classes from "./CaseTabs.module.css";

/** Cards on the edge of the list that they show. Each tab stays as it was left. */
export function CaseTabs({ className, ...tabs }: TabsProps): ReactElement {
  return (
    <Tabs
      type="card"
      animated={false}
      {...tabs}
      className={classNames(classes.tabs, className)}
      classNames={{ content: classes.content }}
    />
  );
}
