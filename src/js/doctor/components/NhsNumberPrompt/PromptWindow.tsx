/*
 * Frames one step of the prompt in a dialog, putting the title, an optional icon and tip, the
 * caller's content and its footer in their places. It keeps no state of its own: whoever renders
 * it decides what the content is and what closing means.
 */
import type { ReactElement, ReactNode } from "react";
import { MaterialIcon } from "../../../common/components/controls/MaterialIcon";
import { SupportTip } from "../../../common/components/controls/SupportTip";
import { RoundButton } from "../../../common/components/DrawerButton";
import { Dialog } from "../../../common/components/dialogs/Dialog";
import { DialogTitle } from "../../../common/components/dialogs/DialogTitle";
import type { NhsNumberPromptOptions } from "../../../common/records/dialogs";
import classes from "./NhsNumberPrompt.module.css";

type PromptWindowProps = {
  title: ReactNode;
  /**
   * The window reads just `icon` and `showTip` from these.
   */
  options: NhsNumberPromptOptions;
  footer?: ReactNode;
  /**
   * Given both to the title and to the dialog's own dismissal, so it has to suit either way out.
   */
  onClose: () => void;
  children: ReactNode;
};

/** The prompt's window, with the icon of what the patient is needed for on its upper edge. */
export function PromptWindow({ title, options, footer, onClose, children }: PromptWindowProps): ReactElement {
  return (
    <Dialog
      title={
        <>
          {options.icon && <HeaderIcon name={options.icon} />}
          <DialogTitle onClose={onClose}>
            <span>
              {title}
              {options.showTip && <SupportTip />}
            </span>
          </DialogTitle>
        </>
      }
      className={options.icon && classes.withIcon}
      onDismiss={onClose}
      footer={footer}
    >
      {children}
    </Dialog>
  );
}

/**
 * The round button gets no click handler here, so it serves as a frame for the icon.
 */
function HeaderIcon({ name }: { name: string }): ReactElement {
  return (
    <div className={classes.icon}>
      <RoundButton>
        <MaterialIcon name={name} />
      </RoundButton>
    </div>
  );
}
