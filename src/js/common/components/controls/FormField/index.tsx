/*
 * Maps each kind of question to the component that shows it. Most entries are built by `question`,
 * which pairs an input with its read-only counterpart and puts the label above; the others show
 * their text alone. The label's id is made for each rendered field and handed down as `labelId`,
 * by which the controls name themselves.
 */
import { type ComponentType, type ReactElement, useId } from "react";
import type { FieldKind } from "../../../records/forms/ReferralForm";
import { classNames } from "../../../utils/screen/styled";
import { DateInput } from "./DateInput";
import { FormFieldLabel } from "./FormFieldLabel";
import type { ControlProps, FormFieldProps } from "./fieldProps";
import { MultiCheckboxInput } from "./MultiCheckbox";
import { useNhsClasses } from "./nhsLook";
import { RadioInput, ReadRadios } from "./Radios";
import { ReadDate, ReadOptions, ReadText } from "./readAnswers";
import { MultiDropdownInput, SelectInput } from "./SelectInput";
import { TextInput } from "./TextInput";
import { ConfirmationBox, TickBox } from "./TickBox";

export { FormFieldLabel } from "./FormFieldLabel";
export type { FieldChange, FormFieldProps } from "./fieldProps";
export { RequiredFlag } from "./RequiredFlag";
export { EMPTY_PLACEHOLDER } from "./readAnswers";

/**
 * What a form renders; a `Control` is the part below the label and also needs `labelId`.
 */
type Field = ComponentType<FormFieldProps>;
type Control = ComponentType<ControlProps>;

/** The field of a form for each kind of question. */
export const FormField: Record<FieldKind, Field> = {
  Text: question(TextInput, ReadText),
  LongText: question(TextInput, ReadText),
  ExtraLongText: question(TextInput, ReadText),
  Number: question(TextInput, ReadText),
  Date: question(DateInput, ReadDate),
  Checkbox: question(TickBox, TickBox),
  Confirmation: question(ConfirmationBox, ConfirmationBox),
  Select: question(SelectInput, ReadText),
  Radios: question(RadioInput, ReadRadios),
  MultiCheckbox: question(MultiCheckboxInput, ReadOptions),
  MultiDropdown: question(MultiDropdownInput, ReadOptions),
  StaticText: TextAlone,
  FileUpload: TextAlone,
  ThankPageText: TextAlone,
};

/** The prompt above the input, or above the answer where it can only be read. */
function question(Input: Control, Answer: Control): Field {
  // Made once per entry as the module loads. Calling `question` during a render would give a new
  // component type each time, and React would remount the field and lose its state.
  return function Question(field: FormFieldProps): ReactElement {
    const labelId = useId();
    const nhs = useNhsClasses();
    // Where the two differ, a change of `readonly` remounts the control, and its local state
    // starts afresh from the field. For tick boxes both are the same component, which disables
    // itself instead.
    const Shown = field.readonly ? Answer : Input;
    return (
      <div className={classNames("vornalix-form-field-container", nhs("nhsuk"))}>
        <FormFieldLabel
          id={labelId}
          text={field.name}
          underline={field.readonly}
          required={field.required && !field.readonly}
          hidden={field.hideLabel}
        />
        <Shown {...field} labelId={labelId} />
      </div>
    );
  };
}

function TextAlone({ name }: FormFieldProps): ReactElement {
  const nhs = useNhsClasses();
  return (
    <div className={classNames("vornalix-form-field-container", nhs("nhsuk"))}>
      <FormFieldLabel text={name} underline />
    </div>
  );
}
