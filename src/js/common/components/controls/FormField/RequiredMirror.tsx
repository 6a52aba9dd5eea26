import type { ReactElement } from "react";
import classes from "./FormField.module.css";
import type { ControlProps } from "./fieldProps";

type RequiredMirrorProps = { field: Pick<ControlProps, "id" | "prefix" | "required">; answered: boolean };

/**
 * Controls that the browser does not know as fields take no part in its check of a form. This unseen text field does it
 * for them, and gets the browser's message, so it must be able to take the focus.
 */
export function RequiredMirror({ field, answered }: RequiredMirrorProps): ReactElement {
  return (
    <input
      className={classes.mirror}
      name={`${field.prefix}_${field.id}_validation`}
      aria-hidden
      tabIndex={-1}
      autoComplete="off"
      required={field.required}
      value={answered ? "true" : ""}
      onChange={() => {}}
    />
  );
}
