/*
 * Shows a question with one answer as radio buttons, to choose from or only to read. Both forms
 * share `RadioGroup`, whose buttons are disabled when `onChoose` is left out. For choosing,
 * `PresetChoice` decides whether an option may be picked from the start, and `useChoice` keeps the
 * choice and passes each click to the form.
 */
import { type ReactElement, useContext } from "react";
import { optionsOf } from "../../../utils/cases/referralForm";
import classes from "./FormField.module.css";
import { type ControlProps, startOf, textOf } from "./fieldProps";
import { Option } from "./Option";
import { PresetChoice } from "./presetChoice";
import { useChoice } from "./useChoice";

export function RadioInput(field: ControlProps): ReactElement {
  const isPreset = useContext(PresetChoice);
  const [choice, choose] = useChoice(field, isPreset ? startingChoice(field) : startOf(field));
  return <RadioGroup field={field} choice={choice} required={field.required && !isPreset} onChoose={choose} />;
}

/**
 * Takes the value alone, without default or preset, so that an unanswered question does not look
 * answered.
 */
export function ReadRadios(field: ControlProps): ReactElement {
  return <RadioGroup field={field} choice={textOf(field.value)} />;
}

/** There is always a choice. The first option may be there unasked, so a default goes before it. */
function startingChoice({ value, defaultValue, description }: ControlProps): string {
  const [first = ""] = optionsOf(description);
  const given = textOf(value);
  const preset = textOf(defaultValue);
  // With options "No" and "Yes" and a default of "Yes", a value of "No" or none starts as "Yes".
  // Without a default, no value starts as "No".
  return given === first ? preset || given : given || preset || first;
}

type RadioGroupProps = {
  field: ControlProps;
  choice: string;
  required?: boolean;
  onChoose?: (choice: string) => void;
};

function RadioGroup({ field, choice, required, onChoose }: RadioGroupProps): ReactElement {
  const options = optionsOf(field.description).filter((option) => option.trim());
  return (
    <div role="radiogroup" aria-labelledby={field.labelId} className={classes.options}>
      {options.map((option) => (
        <Option
          key={option}
          type="radio"
          name={`${field.prefix}_${field.id}`}
          text={option}
          checked={option === choice}
          required={required}
          disabled={!onChoose}
          onChange={() => onChoose?.(option)}
        />
      ))}
    </div>
  );
}
