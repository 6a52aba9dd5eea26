/*
 * Draws the tabs that switch between the referral and the report, with room for one more element
 * at the end. The chosen column belongs to the parent.
 */
import { Tabs } from "antd";
import type { ReactElement } from "react";
import { CustomTooltip } from "../../../common/components/controls/CustomTooltip";
import classes from "./SpecialistCallPanel.module.css";

export type Column = "referral" | "report";

type ColumnTabsProps = {
  column: Column;
  onChange: (column: Column) => void;
  hasUnreadFiles: boolean;
  /** At the end of the row. */
  extra: ReactElement;
};

/** Where there is room for one of them only. What they lead to stands below. */
export function ColumnTabs({ column, onChange, hasUnreadFiles, extra }: ColumnTabsProps): ReactElement {
  // The star and the hint warn of unread files even while the report is in front.
  const referral = hasUnreadFiles ? (
    <CustomTooltip title="Images must be reviewed before sending">
      <span className={classes.unread}>Referral*</span>
    </CustomTooltip>
  ) : (
    "Referral"
  );
  // The items carry no content, so only the row of tabs is drawn. Their two keys are the values of
  // Column, which the cast relies on.
  return (
    <div className={classes.tabRow}>
      <Tabs
        type="card"
        animated={false}
        className={classes.tabs}
        activeKey={column}
        onChange={(key) => onChange(key as Column)}
        items={[
          { key: "referral", label: referral },
          { key: "report", label: "Report" },
        ]}
      />
      {extra}
    </div>
  );
}
