/*
 * Draws one checkbox or radio button inside its label, so that a click on the text works it too.
 */
import type { ComponentProps, ReactElement } from "react";
import { classNames } from "../../../utils/screen/styled";
import classes from "./FormField.module.css";
import { useNhsClasses } from "./nhsLook";

/**
 * Takes the attributes of an input, but a `className` has no effect: the component sets its own
 * after the spread.
 */
type OptionProps = ComponentProps<"input"> & { type: "checkbox" | "radio"; text: string; textId?: string };

/** A box to tick or a button to choose, with its text. */
export function Option({ text, textId, ...input }: OptionProps): ReactElement {
  const nhs = useNhsClasses();
  const group = input.type === "radio" ? "nhsuk-radios" : "nhsuk-checkboxes";
  return (
    <label className={classNames(classes.option, nhs(`${group}__item`))}>
      <input {...input} className={nhs(`${group}__input`)} />
      <span id={textId} className={nhs(`nhsuk-label ${group}__label`)}>
        {text}
      </span>
    </label>
  );
}
