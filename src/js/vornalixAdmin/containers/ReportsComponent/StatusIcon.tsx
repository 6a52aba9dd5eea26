/*
 * Shows a delivery status as an icon with its word. With content the badge is wrapped so that the
 * text can be read as its detail, without it the badge stands alone. A missing status counts as a
 * failure.
 */
import type { ReactElement } from "react";
import { Detailed } from "../../../common/components/controls/Detailed";
import { MaterialIcon } from "../../../common/components/controls/MaterialIcon";
import type { ReportRecipientStatus } from "../../../common/records/administration/ScheduledReportConfig";
import { classNames } from "../../../common/utils/screen/styled";
import classes from "./ReportsComponent.module.css";

/**
 * The record type demands an icon for each status. The same keys also pick the style class, so a
 * new status needs both.
 */
const STATUS_ICON: Record<ReportRecipientStatus, string> = {
  Pending: "watch_later",
  Success: "check_circle",
  Failure: "cancel",
};

type StatusIconProps = {
  status?: ReportRecipientStatus;
  /** What the server says of it. */
  content?: string;
};

/** What came of a delivery to one recipient. */
export function StatusIcon({ status = "Failure", content }: StatusIconProps): ReactElement {
  const badge = (
    <span className={classNames(classes.status, classes[status])}>
      <MaterialIcon name={STATUS_ICON[status]} />
      {status}
    </span>
  );
  return content ? <Detailed detail={content}>{badge}</Detailed> : badge;
}
