import { type ReactElement, useEffect, useRef, useState } from "react";
import { classNames } from "../../../utils/screen/styled";
import { withoutInterimMarks } from "../../../utils/typing/interimMark";
import { holdWork } from "../../../utils/typing/unsavedWork";
import { withoutLineBreaks } from "../../../utils/typing/withoutLineBreaks";
import { NO_OFFERS } from "../noOffers";
import classes from "./FormField.module.css";
import { type ControlProps, isSet, startOf, textOf, unitOf } from "./fieldProps";
import { LongText } from "./LongText";
import { useNhsClasses } from "./nhsLook";
import { isBegunNumber, isNumber, NO_NUMBER, numberError, plainNumber } from "./numberText";
import { useStartingAnswer } from "./useStartingAnswer";

const REQUIRED = "This field is required";

/** One line, several lines or a number. The text shown belongs to the person who types: nothing rewrites it. */
export function TextInput(field: ControlProps): ReactElement {
  const { componentType, value, required = false, numericValueMin, numericValueMax, onChange } = field;
  const isNumeric = componentType === "Number";
  const isLong = componentType === "LongText" || componentType === "ExtraLongText";
  const nhs = useNhsClasses();
  const input = useRef<HTMLInputElement & HTMLTextAreaElement>(null);
  const [start] = useState(() => {
    const text = clean(startOf(field), required);
    return isLong ? text : withoutLineBreaks(text);
  });
  useStartingAnswer(start || undefined, onChange);

  // The answer as the form has it, so that each change is reported once.
  const held = useRef(start);
  const given = useRef(value);
  useEffect(() => {
    if (given.current === value) return;
    given.current = value;
    held.current = textOf(value);
  }, [value]);

  const [isRefused, setRefused] = useState(false);
  useEffect(() => {
    const element = input.current;
    if (!element) return;
    const check = (): string => {
      const typed = clean(element.value, required && !isNumeric);
      const text = isNumeric ? plainNumber(typed) : typed;
      const error = isNumeric ? numberError(text, numericValueMin, numericValueMax) : "";
      element.setCustomValidity(required && element.value && !text ? REQUIRED : error);
      setRefused(isNumeric && !isBegunNumber(text));
      return isNumeric && !isNumber(text) ? "" : text;
    };
    const read = (): void => {
      const text = check();
      if (text === held.current) return;
      held.current = text;
      onChange?.({ target: { value: text } });
    };
    // Dictation writes into the field and fires "change", which React keeps from its own listeners.
    const events = ["input", "change", "blur"];
    check();
    for (const event of events) element.addEventListener(event, read);
    return () => {
      for (const event of events) element.removeEventListener(event, read);
    };
  }, [required, isNumeric, numericValueMin, numericValueMax, onChange]);

  // The form can't hold what is no number, so a draft would come back without it.
  const { labelId } = field;
  useEffect(() => {
    if (!isNumeric) return;
    return holdWork(() => {
      const text = input.current?.value.trim();
      if (!text || isNumber(plainNumber(text))) return [];
      const drop = (): void => {
        if (!input.current) return;
        input.current.value = "";
        // The form may stay after all: the draft could not be saved.
        input.current.dispatchEvent(new Event("change"));
      };
      return [{ name: `number ${labelId}`, loss: `"${text}" is not a number, and has not been saved.`, drop }];
    });
  }, [isNumeric, labelId]);

  const attributes = {
    className: classNames(classes.text, nhs("nhsuk-input")),
    "aria-labelledby": field.labelId,
    // Without a name the browser remembers nothing typed, either.
    autoComplete: NO_OFFERS,
    defaultValue: start,
    placeholder: field.placeholder ?? undefined,
    required,
    title: required ? REQUIRED : undefined,
  };
  if (isLong) return <LongText field={field} input={input} attributes={attributes} />;

  const addon = field.addonAfter ?? unitOf(field);
  return (
    <>
      <div className={classes.line}>
        <input
          {...attributes}
          ref={input}
          // The browser's own number field drops a comma without a word: 1,5 would be 15.
          type="text"
          className={classNames(attributes.className, isNumeric && "number-formfield")}
          // Keypads for numbers may have no minus.
          inputMode={isNumeric && isSet(numericValueMin) && Number(numericValueMin) >= 0 ? "decimal" : undefined}
        />
        {addon && <span className={classes.addon}>{addon}</span>}
      </div>
      {isRefused && (
        <p role="alert" className={classes.error}>
          {NO_NUMBER}
        </p>
      )}
    </>
  );
}

/** Blanks around a text do not count; but someone who has to write something finds it just as it was typed. */
function clean(text: string, required: boolean): string {
  const written = withoutInterimMarks(text);
  const trimmed = written.trim();
  return required && trimmed ? written : trimmed;
}
