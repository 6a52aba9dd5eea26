/*
 * Names a field either by a visible label or, with `hideLabel`, by `aria-label` alone. The child
 * function gets the matching attribute and must spread it on its control, or the control stays
 * without a name.
 */
import type { ReactElement, ReactNode } from "react";
import { LabelledField } from "../../controls/LabelledField";

type Naming = { id: string } | { "aria-label": string };

type LabelledProps = {
  label: string;
  required?: boolean;
  /** The label is only read out. */
  hideLabel?: boolean;
  children: (naming: Naming) => ReactNode;
};

export function Labelled({ label, required, hideLabel, children }: LabelledProps): ReactElement {
  if (hideLabel) return <div>{children({ "aria-label": label })}</div>;
  return (
    <LabelledField label={label} required={required}>
      {(id) => children({ id })}
    </LabelledField>
  );
}
