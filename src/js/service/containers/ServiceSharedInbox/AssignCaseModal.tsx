/*
 * Lets the user pick one destination from a searchable list and hands the picked one to the
 * caller. The dialog keeps just the chosen id in its own state; whether it is on screen, and what
 * a confirmed choice leads to, is up to the caller. The title's close control, dismissal and
 * Cancel all run the same callback and report no choice.
 */
import { Button, Select } from "antd";
import { type ReactElement, useState } from "react";
import { LabelledField } from "../../../common/components/controls/LabelledField";
import { DoctorAvatar } from "../../../common/components/DoctorAvatar";
import { Dialog, FOCUS_FIRST } from "../../../common/components/dialogs/Dialog";
import { DialogTitle } from "../../../common/components/dialogs/DialogTitle";
import type { Id } from "../../../common/records/people/UserRecord";
import { SEARCHED_BY_LABEL } from "../../../common/utils/texts/searchText";
import type { Destination } from "../../utils/destinations";
import classes from "./ServiceSharedInbox.module.css";

type AssignCaseModalProps = {
  title: string;
  /** What is asked for. */
  content: string;
  placeholder: string;
  destinations: Destination[];
  onClose: () => void;
  /**
   * Gets the whole destination, not its id. The dialog does not close itself afterwards, so the
   * caller has to take it off the screen.
   */
  onConfirm: (destination: Destination) => void;
};

/** Chooses where a case goes. */
export function AssignCaseModal(props: AssignCaseModalProps): ReactElement {
  const { title, content, placeholder, destinations, onClose, onConfirm } = props;
  const [chosenId, setChosenId] = useState<Id>();
  // Looked up anew on each render, so an id that has gone from the destinations counts as no
  // choice and Confirm is disabled again. With destinations 5 and 7, choosing 7 makes this the
  // object with id 7.
  const chosen = destinations.find(({ id }) => id === chosenId);
  return (
    <Dialog
      title={<DialogTitle onClose={onClose}>{title}</DialogTitle>}
      onDismiss={onClose}
      footer={
        <>
          <Button className={classes.answer} onClick={onClose}>
            Cancel
          </Button>
          <Button
            className={classes.answer}
            type="primary"
            danger
            disabled={!chosen}
            onClick={() => chosen && onConfirm(chosen)}
          >
            Confirm
          </Button>
        </>
      }
    >
      <LabelledField label={content} required>
        {(fieldId) => (
          <Select<Id, { value: Id; label: string; person: Destination["person"] }>
            id={fieldId}
            {...FOCUS_FIRST}
            className={classes.destination}
            placeholder={placeholder}
            showSearch={SEARCHED_BY_LABEL}
            options={destinations.map(({ id, name, person }) => ({ value: id, label: name, person }))}
            optionRender={({ data: { label, person } }) =>
              person ? <DoctorAvatar user={person} caption={label} showJobTitle hideOverlay /> : label
            }
            value={chosenId}
            onChange={setChosenId}
          />
        )}
      </LabelledField>
    </Dialog>
  );
}
