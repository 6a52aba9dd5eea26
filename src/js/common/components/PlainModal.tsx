import { Button } from "antd";
import type { ReactElement, ReactNode } from "react";
import { classNames } from "../utils/screen/styled";
import { MaterialIcon } from "./controls/MaterialIcon";
import { Dialog } from "./dialogs/Dialog";
import classes from "./PlainModal.module.css";

type PlainModalProps = {
  /** Only read out: the dialog has no title bar. */
  title: string;
  onHide: () => void;
  /** Where the content has no control of its own that closes the dialog. */
  closeBtn?: boolean;
  /** As wide as a sheet of paper, and without a margin. */
  report?: boolean;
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
  return (
    <Dialog
      title={title}
      hideTitle
      top
      className={classNames(classes.plain, report && classes.report)}
      footer={footer}
      onDismiss={onHide}
      onlyByKey={report}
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
