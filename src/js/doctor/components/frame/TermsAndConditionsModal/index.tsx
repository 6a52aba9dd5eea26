/*
 * Shows the terms in a dialog that fills the width and lies on the layer above the busy state. It
 * passes dispatch on to its content, which holds the only action.
 */
import { Modal } from "antd";
import type { ReactElement } from "react";
import logo from "../../../../../images/logo.svg";
import { ModalBackground } from "../../../../common/components/frame/ModalBackground";
import { LAYERS } from "../../../../common/styles/theme";
import type { Dispatch } from "../../../../common/utils/store/buildActions";
import classes from "./TermsAndConditionsModal.module.css";
import { TermsDetails } from "./TermsDetails";

/** Stands before everything else until the user accepts the latest terms; there is no other way past it. */
export function TermsAndConditionsModal({ dispatch }: { dispatch: Dispatch }): ReactElement {
  // Always open and without a close handler, it disappears only when the parent stops rendering
  // it. Close button, Escape key, mask and footer are each switched off separately, so all four
  // settings are needed.
  return (
    <Modal
      open
      className={classes.page}
      classNames={{ container: classes.content }}
      width="100%"
      zIndex={LAYERS.aboveBusy}
      closable={false}
      keyboard={false}
      mask={{ closable: false }}
      footer={null}
      title={
        <>
          <img className={classes.logo} src={logo} alt="" />
          <h2>User Terms</h2>
        </>
      }
      modalRender={(content) => <ModalBackground>{content}</ModalBackground>}
      transitionName=""
      maskTransitionName=""
    >
      <TermsDetails dispatch={dispatch} />
    </Modal>
  );
}
