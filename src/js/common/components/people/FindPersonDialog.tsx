/*
 * Puts a person search into a dialog and hands the person found to the caller when Add is pressed.
 * The dialog keeps no state: the caller holds the choice and passes it in as `selected` among the
 * finder's props. Cancel and dismissing the dialog both end in `onCancel`.
 */
import { Button } from "antd";
import type { ComponentProps, ReactElement, ReactNode } from "react";
import type { UserEntry } from "../../records/people/UserEntry";
import { Dialog, FOCUS_FIRST } from "../dialogs/Dialog";
import { PersonFinder } from "./PersonFinder";

type FindPersonDialogProps = ComponentProps<typeof PersonFinder> & {
  title: string;
  /** What has to be said of the person before. */
  children?: ReactNode;
  /**
   * False keeps Add disabled even with a person selected, for instance while `children` still wait
   * for an answer. Left out, it counts as true.
   */
  isComplete?: boolean;
  onAdd: (person: UserEntry) => void;
  onCancel: () => void;
};

/** Finds somebody who has an account, to be added to an organisation. */
export function FindPersonDialog(props: FindPersonDialogProps): ReactElement {
  const { title, children, isComplete = true, onAdd, onCancel, ...finder } = props;
  // Read from `finder` rather than taken out of it, so that PersonFinder still receives it too.
  const { selected } = finder;
  return (
    <Dialog
      title={title}
      onDismiss={onCancel}
      footer={
        <>
          <Button danger onClick={onCancel}>
            Cancel
          </Button>
          <Button type="primary" disabled={!selected || !isComplete} onClick={() => selected && onAdd(selected)}>
            Add
          </Button>
        </>
      }
    >
      <div {...FOCUS_FIRST}>
        <PersonFinder {...finder} />
      </div>
      {children}
    </Dialog>
  );
}
