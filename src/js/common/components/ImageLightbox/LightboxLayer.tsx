import { Modal } from "antd";
import type { CSSProperties, ReactElement, ReactNode } from "react";
import { LAYERS } from "../../styles/theme";
import { classNames } from "../../utils/screen/styled";
import { useFocusReturn } from "../../utils/screen/useFocusReturn";
import dialog from "../dialogs/Dialog.module.css";
import classes from "./LightboxLayer.module.css";
import type { ViewerEvent } from "./mediaTypes";

type LightboxLayerProps = {
  modalStyle?: { overlay?: CSSProperties; content?: CSSProperties };
  /** None: only the viewer's own controls close it. */
  onDismiss?: (event: ViewerEvent) => void;
  onAfterOpen: () => void;
  children: ReactNode;
};

/** Holds the viewer over the page. It has no look of its own. */
export function LightboxLayer({ modalStyle, onDismiss, onAfterOpen, children }: LightboxLayerProps): ReactElement {
  useFocusReturn();
  return (
    <Modal
      open
      title="Lightbox"
      width="100vw"
      className={classNames(classes.layer, dialog.covering)}
      classNames={{ header: "visually-hidden", container: classes.content }}
      styles={{ mask: { background: "none" }, wrapper: modalStyle?.overlay, container: modalStyle?.content }}
      footer={null}
      closable={false}
      keyboard={onDismiss !== undefined}
      mask={{ closable: false }}
      onCancel={onDismiss}
      afterOpenChange={onAfterOpen}
      // Inside a dialog the toolkit would lift it over its own questions.
      zIndex={LAYERS.dialog}
      transitionName=""
      maskTransitionName=""
    >
      {children}
    </Modal>
  );
}
