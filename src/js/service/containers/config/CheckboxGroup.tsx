/*
 * Frames a set of tick boxes in a fieldset, whose legend names them as one group for assistive
 * technology, and puts the whole inside one settings field.
 */
import type { ReactElement, ReactNode } from "react";
import { ConfigurationField } from "./ConfigurationField";
import classes from "./settings.module.css";

/** A setting that is a few things to tick. */
export function CheckboxGroup({ label, children }: { label: string; children: ReactNode }): ReactElement {
  return (
    <ConfigurationField>
      <fieldset className={classes.group}>
        <legend className={classes.label}>{label}</legend>
        <div className={classes.options}>{children}</div>
      </fieldset>
    </ConfigurationField>
  );
}
