/*
 * Joins a text box to its label and to a note on who will read the text. LabelledField supplies
 * the id, from which the note's own is derived, so that aria-describedby ties the two together.
 */
import type { ComponentProps, ReactElement } from "react";
import { LabelledField } from "./controls/LabelledField";
import { MultilineTextBox } from "./controls/MultilineTextBox";
import classes from "./DeletionReason.module.css";

/**
 * `required` serves twice: for the label's field and, through the spread, for the box.
 */
type DeletionReasonProps = { label: string } & ComponentProps<typeof MultilineTextBox>;

/** Why a case is to be deleted: it stands in the audit trails of both sides. */
export function DeletionReason({ label, ...box }: DeletionReasonProps): ReactElement {
  return (
    <LabelledField label={label} required={box.required}>
      {(id) => (
        <>
          <MultilineTextBox {...box} id={id} name="reasonForDeletion" aria-describedby={`${id}-note`} />
          <small id={`${id}-note`} className={classes.note}>
            Managers of the practice and of the service can read this later.
          </small>
        </>
      )}
    </LabelledField>
  );
}
