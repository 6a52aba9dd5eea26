import type { ReactElement } from "react";
import type { Field } from "./arrangeFields";
import classes from "./ReferralFormGrid.module.css";
import { UnconfiguredIcon } from "./UnconfiguredIcon";

type DesignerLayerProps = {
  field: Field;
  selected: boolean;
  conflict: boolean;
  onSelectField?: (field: Field) => void;
};

/** Lies over a field while its form is being designed: a click anywhere selects the field. */
export function DesignerLayer({ field, selected, conflict, onSelectField }: DesignerLayerProps): ReactElement {
  const prompt = new DOMParser().parseFromString(field.get("name") ?? "", "text/html").body.textContent;
  return (
    <>
      <button
        type="button"
        className={classes.select}
        aria-label={`Select the field ${prompt}`}
        aria-pressed={selected}
        onClick={() => onSelectField?.(field)}
      />
      <UnconfiguredIcon field={field} conflict={conflict} />
    </>
  );
}
