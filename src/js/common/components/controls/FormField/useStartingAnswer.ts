import { useEffect, useRef } from "react";
import type { FieldAnswer } from "../../../records/forms/ReferralForm";
import type { FormFieldProps } from "./fieldProps";

/** Hands the form the answer that a field starts with, if any: once, when the field is created. */
export function useStartingAnswer(answer: FieldAnswer | undefined, onChange: FormFieldProps["onChange"]): void {
  const created = useRef(false);
  useEffect(() => {
    if (created.current) return;
    created.current = true;
    if (answer !== undefined) onChange?.({ target: { value: answer } });
  });
}
