import { Button } from "antd";
import type { ReactElement, ReactNode } from "react";
import type { CaseRecord } from "../records/cases/CaseRecord";
import { useStepBack } from "../utils/pages/useStepBack";
import { classNames } from "../utils/screen/styled";
import { useCaseOnSheets } from "./cases/useCaseOnSheets";
import { MaterialIcon } from "./controls/MaterialIcon";
import { Dialog } from "./dialogs/Dialog";
import classes from "./PlainModal.module.css";

type PlainModalProps = {
  /** Only read out: the dialog has no title bar. */
  title: string;
  onHide: () => void;
  /** Where the content has no control of its own that closes the dialog. */
  closeBtn?: boolean;
  /**
   * The case that is read: the dialog is as wide as a sheet of paper, without a margin, and is what is printed. "Back"
   * closes it.
   */
  report?: CaseRecord;
  footer?: ReactNode;
  children: ReactNode;
};

/** A dialog that is all content. */
export function PlainModal({
  title,
  onHide,
  closeBtn = true,
  report,
  footer,
  children,
}: PlainModalProps): ReactElement {
  useCaseOnSheets(report);
  useStepBack(onHide, report !== undefined);
  return (
    <Dialog
      title={title}
      hideTitle
      top
      className={classNames(classes.plain, report && classes.report)}
      footer={footer}
      onDismiss={onHide}
      onlyByKey={report !== undefined}
    >
      {closeBtn && (
        <Button
          type="text"
          className={classes.close}
          icon={<MaterialIcon name="cancel" />}
          aria-label="Close"
          onClick={onHide}
        />
      )}
      {children}
    </Dialog>
  );
}
