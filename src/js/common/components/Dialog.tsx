import { Modal } from "antd";
import type { ReactElement, ReactNode } from "react";
import classes from "./Dialog.module.css";

type DialogProps = {
  title?: ReactNode;
  /** Escape and a click beside the dialog; without it there is no way out but the dialog's own controls. */
  onDismiss?: () => void;
  footer?: ReactNode;
  size?: "lg";
  zIndex?: number;
  children?: ReactNode;
};

/** Every dialog of the client: mounted while it is open, centred, as wide as the screen allows. */
export function Dialog({ title, onDismiss, footer, size, zIndex, children }: DialogProps): ReactElement {
  return (
    <Modal
      open
      centered
      closable={false}
      className={size === "lg" ? `${classes.dialog} ${classes.lg}` : classes.dialog}
      width="var(--dialog-width)"
      title={title}
      onCancel={onDismiss}
      keyboard={onDismiss !== undefined}
      mask={{ closable: onDismiss !== undefined }}
      footer={footer && <div className={classes.footer}>{footer}</div>}
      zIndex={zIndex}
      transitionName=""
      maskTransitionName=""
    >
      {children}
    </Modal>
  );
}
