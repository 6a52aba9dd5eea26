/*
 * Gives a field its name in one of two ways and lets the render function put it on the control. A
 * visible label comes with an id from LabelledField; a hidden one becomes an aria-label.
 */
import type { ReactElement, ReactNode } from "react";
import { LabelledField } from "../LabelledField";

type Naming = { id: string } | { "aria-label": string };

type LabelledProps = {
  label: string;
  /** The label is only read out. */
  hideLabel?: boolean;
  children: (naming: Naming) => ReactNode;
};

export function Labelled({ label, hideLabel, children }: LabelledProps): ReactElement {
  if (hideLabel) return <div>{children({ "aria-label": label })}</div>;
  return <LabelledField label={label}>{(id) => children({ id })}</LabelledField>;
}
