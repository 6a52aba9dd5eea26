/*
 * Wraps a controlled checkbox, adding a labelled field group only when a label is given.
 */
import type { ChangeEvent, ReactElement, ReactNode } from "react";
import { Checkbox } from "./controls/Checkbox";
import { FieldGroup } from "./controls/FieldGroup";

type CheckboxInputProps = {
  /** Above the box. */
  label?: string;
  value: boolean | null | undefined;
  onChange: (event: ChangeEvent<HTMLInputElement>) => void;
  /** Beside it. */
  children: ReactNode;
};

/** A question whose answer is one tick. */
export function CheckboxInput({ label, value, onChange, children }: CheckboxInputProps): ReactElement {
  // The strict comparison turns null and undefined into false, so an unanswered question looks the
  // same as one answered with no.
  const box = (
    <Checkbox checked={value === true} onChange={onChange}>
      {children}
    </Checkbox>
  );
  return label ? <FieldGroup label={label}>{box}</FieldGroup> : box;
}
