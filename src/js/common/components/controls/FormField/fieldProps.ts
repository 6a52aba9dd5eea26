import type { ReactNode } from "react";
import type { FieldAnswer, ReferralFormField } from "../../../records/forms/ReferralForm";
import type { Dispatch } from "../../../utils/store/buildActions";

/** What a field reports, in the shape of an input's own event. */
export type FieldChange = { target: { value: FieldAnswer } };

/** The field's own record as plain values, and what its form adds. */
export type FormFieldProps = Partial<ReferralFormField> & {
  /** Tells this form's groups of options from those of another form on the page. */
  prefix?: string | number;
  /** The first answer of a field that has none. */
  defaultValue?: FieldAnswer;
  readonly?: boolean;
  hideLabel?: boolean;
  /** Lines of a long text. */
  rows?: number;
  /** Shown after the input in place of the unit. */
  addonAfter?: ReactNode;
  /** For the tools of long texts. */
  dispatch?: Dispatch;
  disableSpeechRecognition?: boolean;
  disableOcr?: boolean;
  onChange?: (change: FieldChange) => void;
};

/** What the part of a field below its label is given. */
export type ControlProps = FormFieldProps & { labelId: string };

export function isSet(answer: FieldAnswer | undefined): answer is Exclude<FieldAnswer, null> {
  return answer !== undefined && answer !== null && answer !== "";
}

/** The answer as the text that is typed, chosen or read. */
export function textOf(answer: FieldAnswer | undefined): string {
  return isSet(answer) && answer !== false ? String(answer) : "";
}

/** The text that a field starts with. */
export function startOf({ value, defaultValue }: FormFieldProps): string {
  return textOf(value) || textOf(defaultValue);
}

/** Only of a number: a field that has become another kind may still hold its unit. */
export function unitOf({ componentType, unit }: FormFieldProps): string | null | undefined {
  return componentType === "Number" ? unit : undefined;
}
