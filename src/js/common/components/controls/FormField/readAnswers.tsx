/*
 * Shows answers as plain text where a field can only be read: a text with its unit, a date, or a
 * list of options. Each falls back to `EMPTY_PLACEHOLDER`, and `Answer` gives them the same frame.
 */
import type { ReactElement, ReactNode } from "react";
import { classNames } from "../../../utils/screen/styled";
import { withBreaks } from "../../../utils/texts/withBreaks";
import classes from "./FormField.module.css";
import { type ControlProps, textOf, unitOf } from "./fieldProps";
import { readDate } from "./readDate";

/** Stands for an answer that was not given. */
export const EMPTY_PLACEHOLDER = " - ";

export function ReadText(field: ControlProps): ReactElement {
  // False counts as no answer, since `textOf` makes it an empty text; "0" is shown.
  const text = textOf(field.value) || EMPTY_PLACEHOLDER;
  const unit = unitOf(field);
  return <Answer>{withBreaks(unit ? `${text} ${unit}` : text)}</Answer>;
}

export function ReadDate({ value }: ControlProps): ReactElement {
  // An answer that `readDate` can't read as a day shows the placeholder too.
  return <Answer>{readDate(value)?.format("DD MMM YYYY") ?? EMPTY_PLACEHOLDER}</Answer>;
}

export function ReadOptions({ value }: ControlProps): ReactElement {
  const text = textOf(value);
  if (!text) return <Answer>{EMPTY_PLACEHOLDER}</Answer>;
  return (
    <Answer>
      <ul>
        {text.split("\n").map((option) => (
          <li key={option}>{option}</li>
        ))}
      </ul>
    </Answer>
  );
}

function Answer({ children }: { children: ReactNode }): ReactElement {
  return <div className={classNames(classes.answer, "selectable-text")}>{children}</div>;
}
