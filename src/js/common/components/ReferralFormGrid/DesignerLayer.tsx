/*
 * Adds a selection button and a configuration warning to a field in the form's designer.
 * `FieldBox` makes the controls beneath inert, so this button is what takes the click and the
 * keyboard focus.
 */
import type { ReactElement } from "react";
import { promptText } from "../../utils/cases/promptText";
import type { Field } from "./arrangeFields";
import classes from "./ReferralFormGrid.module.css";
import { UnconfiguredIcon } from "./UnconfiguredIcon";

type DesignerLayerProps = {
  field: Field;
  selected: boolean;
  conflict: boolean;
  /**
   * Receives the whole field record, not its id; without a handler a click does nothing.
   */
  onSelectField?: (field: Field) => void;
};

/** Lies over a field while its form is being designed: a click anywhere selects the field. */
export function DesignerLayer({ field, selected, conflict, onSelectField }: DesignerLayerProps): ReactElement {
  return (
    <>
      <button
        type="button"
        className={classes.select}
        aria-label={`Select the field ${promptText(field)}`}
        aria-pressed={selected}
        onClick={() => onSelectField?.(field)}
      />
      <UnconfiguredIcon field={field} conflict={conflict} />
    </>
  );
}
