import { Modal } from "antd";
import type { ReactElement, ReactNode } from "react";
import { classNames } from "../utils/styled";
import classes from "./Dialog.module.css";

type DialogProps = {
  title?: ReactNode;
  /** Escape and a click beside the dialog; without it there is no way out but the dialog's own controls. */
  onDismiss?: () => void;
  footer?: ReactNode;
  size?: "lg";
  /** At the top of the window, for a dialog whose height changes as it is used. */
  top?: boolean;
  zIndex?: number;
  className?: string;
  children?: ReactNode;
};

/** Marks the control, or what holds it, that has the focus when its dialog opens: `<Button {...FOCUS_FIRST}>`. */
export const FOCUS_FIRST = { "data-focus-first": "" };

function focusFirst(): void {
  const marked = [...document.querySelectorAll<HTMLElement>("[role=dialog] [data-focus-first]")].at(-1);
  (marked?.querySelector<HTMLElement>("input, button") ?? marked)?.focus();
}

/** Every dialog of the client: mounted while it is open, centred, as wide as the screen allows. */
export function Dialog({
  title,
  onDismiss,
  footer,
  size,
  top,
  zIndex,
  className,
  children,
}: DialogProps): ReactElement {
  return (
    <Modal
      open
      centered={!top}
      // The toolkit's own limits would leave a margin on phones.
      style={{ maxWidth: "none", margin: "0 auto", ...(top && { top: "var(--dialog-top)" }) }}
      closable={false}
      className={classNames(classes.dialog, size === "lg" && classes.lg, className)}
      width="var(--dialog-width)"
      title={title}
      onCancel={onDismiss}
      keyboard={onDismiss !== undefined}
      mask={{ closable: onDismiss !== undefined }}
      afterOpenChange={focusFirst}
      footer={footer ? <div className={classes.footer}>{footer}</div> : null}
      zIndex={zIndex}
      transitionName=""
      maskTransitionName=""
    >
      {children}
    </Modal>
  );
}
