import { Modal } from "antd";
import { type ReactElement, type ReactNode, useEffect } from "react";
import { UIActions } from "../../actions/UIActions";
import { focusOnOpening } from "../../utils/screen/focusFirst";
import { classNames } from "../../utils/screen/styled";
import { useFocusReturn } from "../../utils/screen/useFocusReturn";
import type { Dispatch } from "../../utils/store/buildActions";
import dialog from "./Dialog.module.css";
import classes from "./MaximisedModal.module.css";

const { HiddenMaximisedModal, ShownMaximisedModal } = UIActions.Actions;

type MaximisedModalProps = {
  show: boolean;
  /** Escape, and the cross beside the title. */
  onHide?: () => void;
  /** Escape changes nothing: too much would be lost by one key. */
  onlyByButton?: boolean;
  /** With it the other screens learn that the dialog is up, and the page under it keeps still. */
  dispatch?: Dispatch;
  title?: ReactNode;
  /** What the dialog shows speaks for itself: the title is only read out. */
  hideTitle?: boolean;
  footer?: ReactNode;
  children?: ReactNode;
};

/** The dialog for long tasks: it fills the window. */
export function MaximisedModal(props: MaximisedModalProps): ReactElement {
  const { show, onHide, onlyByButton, dispatch, title, hideTitle, footer, children } = props;
  useFocusReturn();
  useEffect(() => {
    if (!show || !dispatch) return;
    window.addEventListener("touchmove", keepPageStill, { passive: false });
    dispatch(ShownMaximisedModal());
    return () => {
      window.removeEventListener("touchmove", keepPageStill);
      dispatch(HiddenMaximisedModal());
    };
  }, [show, dispatch]);

  return (
    <Modal
      open={show}
      destroyOnHidden
      width="100vw"
      className={classNames(classes.dialog, dialog.covering)}
      classNames={{
        container: classes.container,
        header: hideTitle ? "visually-hidden" : classes.header,
        title: classes.title,
        body: classes.body,
        footer: classes.footer,
      }}
      title={title}
      footer={footer ?? null}
      closable={title !== undefined && !hideTitle && onHide !== undefined}
      keyboard={onHide !== undefined && !onlyByButton}
      mask={{ closable: false }}
      onCancel={onHide}
      afterOpenChange={focusOnOpening}
      transitionName=""
      maskTransitionName=""
    >
      {children}
    </Modal>
  );
}

function keepPageStill(event: TouchEvent): void {
  if (event.cancelable && !startedInScrollable(event.target)) event.preventDefault();
}

function startedInScrollable(target: EventTarget | null): boolean {
  for (let element = target as Element | null; element && element !== document.body; element = element.parentElement) {
    const { overflowX, overflowY } = getComputedStyle(element);
    const canScroll = [overflowX, overflowY].some((overflow) => overflow === "auto" || overflow === "scroll");
    const hasMore = element.scrollHeight > element.clientHeight || element.scrollWidth > element.clientWidth;
    if (canScroll && hasMore) return true;
  }
  return false;
}
