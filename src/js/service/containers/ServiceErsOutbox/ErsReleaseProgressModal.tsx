/*
 * Shows how far a release of cases has come, as a bar, a line of text and a count of failures. It
 * is driven by its props alone.
 */
import { Progress } from "antd";
import type { ReactElement } from "react";
import { Dialog } from "../../../common/components/dialogs/Dialog";
import classes from "./ServiceErsOutbox.module.css";

type ErsReleaseProgressModalProps = {
  show: boolean;
  /** How many cases have been answered. */
  finishQuantity: number;
  total: number;
  errors: number;
};

/** Covers the page while cases are sent; it goes by itself. */
export function ErsReleaseProgressModal(props: ErsReleaseProgressModalProps): ReactElement | null {
  const { show, finishQuantity, total, errors } = props;
  if (!show) return null;
  // With 3 of 10 answered, the bar is at 30 and the text says case 4 of 10. At 10 of 10 the
  // spinner goes and the text says that 10 cases were processed.
  const isSending = finishQuantity < total;
  // The dialog gets no footer and no onDismiss, so only show takes it away. A total of 0 gives 0
  // percent, as the division is skipped.
  return (
    <Dialog title="Releasing cases to eRS">
      <p>Please wait whilst we create the eRS referrals.</p>
      <p className={classes.detail}>Please do not close the browser.</p>
      <div className={classes.progress}>
        <Progress
          percent={total && (finishQuantity / total) * 100}
          showInfo={false}
          status="normal"
          aria-label="Released cases"
        />
        {isSending && <i className="fa fa-circle-o-notch fa-spin" aria-hidden="true" />}
      </div>
      <p role="status">
        {isSending ? `Uploading case ${finishQuantity + 1} of ${total}...` : `Processed ${total} cases.`}
      </p>
      {errors > 0 && (
        <p className={classes.notSent}>
          <i className="fa fa-exclamation-circle" aria-hidden="true" /> {errors} {errors === 1 ? "case" : "cases"} could
          not be released to eRS.
        </p>
      )}
    </Dialog>
  );
}
