/*
 * Groups controls in a fieldset, whose legend gives them a common name for screen readers as well.
 * A className is added to the group's own class.
 */
import type { ReactElement, ReactNode } from "react";
import { classNames } from "../../utils/screen/styled";
import classes from "./FieldGroup.module.css";

type FieldGroupProps = { label: string; className?: string; children: ReactNode };

/** Controls that share a label. */
export function FieldGroup({ label, className, children }: FieldGroupProps): ReactElement {
  return (
    <fieldset className={classNames(classes.group, className)}>
      <legend>{label}</legend>
      {children}
    </fieldset>
  );
}
