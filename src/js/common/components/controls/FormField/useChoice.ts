import { useState } from "react";
import type { FieldAnswer } from "../../../records/forms/ReferralForm";
import { type FormFieldProps, textOf } from "./fieldProps";
import { useStartingAnswer } from "./useStartingAnswer";

/** The chosen option or options of a field: the user's last choice, or what the form has set since. */
export function useChoice(
  { value, onChange }: FormFieldProps,
  start: string,
): [choice: string, choose: (choice: string | null) => void] {
  const [choice, setChoice] = useState(start);
  const [given, setGiven] = useState<FieldAnswer | undefined>(value);
  if (given !== value) {
    setGiven(value);
    setChoice(textOf(value));
  }
  useStartingAnswer(start || undefined, onChange);

  const choose = (next: string | null): void => {
    setChoice(next ?? "");
    onChange?.({ target: { value: next } });
  };
  return [choice, choose];
}
