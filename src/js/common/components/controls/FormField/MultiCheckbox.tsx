/*
 * Shows a question with several possible answers as tick boxes, and keeps the ticked options as
 * one text with a line break between them.
 */
import type { ReactElement } from "react";
import { optionsOf } from "../../../utils/cases/referralForm";
import classes from "./FormField.module.css";
import { type ControlProps, startOf } from "./fieldProps";
import { Option } from "./Option";
import { RequiredMirror } from "./RequiredMirror";
import { useChoice } from "./useChoice";

export function MultiCheckboxInput(field: ControlProps): ReactElement {
  const [choice, choose] = useChoice(field, startOf(field));
  const options = optionsOf(field.description);
  // Splitting an empty text would give one blank entry, not none.
  const chosen = new Set(choice ? choice.split("\n") : []);

  const toggle = (option: string): void => {
    // Flips the clicked option alone. With options A, B, C and "C" held, a click on A gives A and
    // C: the order is that of the options, and held lines that match no option drop out.
    const next = options.filter((each) => chosen.has(each) !== (each === option));
    choose(next.join("\n"));
  };

  return (
    <fieldset aria-labelledby={field.labelId} className={classes.options}>
      <RequiredMirror field={field} answered={choice !== ""} />
      {options.map((option) => (
        <Option
          key={option}
          type="checkbox"
          text={option}
          checked={chosen.has(option)}
          onChange={() => toggle(option)}
        />
      ))}
    </fieldset>
  );
}
