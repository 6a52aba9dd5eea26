import { type ReactElement, useState } from "react";
import { classNames } from "../../../utils/screen/styled";
import { FormField } from "../../controls/FormField";
import type { FieldChange } from "../../controls/FormField/fieldProps";
import { MaterialIcon } from "../../controls/MaterialIcon";
import classes from "./ConsultationNotes.module.css";

type ConsultationNotesProps = {
  notes: string;
  isOpen: boolean;
  /** Without it the notes stay as they are. */
  onToggle?: () => void;
  onChange: (notes: string) => void;
};

/** At the side of the room, saved as they are typed. */
export function ConsultationNotes({ notes, isOpen, onToggle, onChange }: ConsultationNotesProps): ReactElement {
  // A field keeps its own text, and saves it again when it is left: what comes from another device gets a new field.
  const [shown, setShown] = useState({ notes, field: 0 });
  if (notes !== shown.notes) setShown({ notes, field: shown.field + 1 });

  // The field reports the text that it starts with, too.
  function change({ target }: FieldChange): void {
    const text = String(target.value ?? "");
    if (text === notes) return;
    setShown({ ...shown, notes: text });
    onChange(text);
  }
  return (
    <aside className={classNames(classes.notes, isOpen && classes.open, !onToggle && classes.lasting)}>
      {onToggle && (
        <button type="button" className={classes.tab} aria-expanded={isOpen} onClick={onToggle}>
          <MaterialIcon name={isOpen ? "chevron_right" : "chevron_left"} />
          Consultation Notes
        </button>
      )}
      <div className={classes.panel} inert={!isOpen}>
        <FormField.ExtraLongText
          key={shown.field}
          name="Virtual consultation notes"
          componentType="ExtraLongText"
          rows={15}
          disableSpeechRecognition
          disableOcr
          placeholder="Notes for yourself: what others need to know belongs in the patient's record."
          value={notes}
          onChange={change}
        />
      </div>
    </aside>
  );
}
