/*
 * Draws a question that is answered with one tick, as a plain box or as a confirmation. Both turn
 * the stored answer into `ticked` and share `Box`, which reports each click as a boolean. No state
 * is kept: the tick moves only once the form passes the new value back.
 */
import type { ReactElement } from "react";
import type { FieldAnswer } from "../../../records/forms/ReferralForm";
import type { ControlProps } from "./fieldProps";
import { Option } from "./Option";
import { useStartingAnswer } from "./useStartingAnswer";

const isTrue = (answer: FieldAnswer | undefined): boolean => answer === true || answer === "true";

/** One box that may be ticked. */
export function TickBox(field: ControlProps): ReactElement {
  // Null becomes undefined, so a field without an answer has no starting answer, while a stored or
  // default false is one.
  const answer = field.value ?? field.defaultValue ?? undefined;
  useStartingAnswer(answer === undefined || field.readonly ? undefined : isTrue(answer), field.onChange);
  return <Box field={field} ticked={isTrue(answer)} required={field.required} />;
}

/** A box that must be ticked. A consent that is stored as the text "false" was not given. */
export function ConfirmationBox(field: ControlProps): ReactElement {
  // Ignores `defaultValue`, so a default alone never shows as consent.
  const confirmed = Boolean(field.value) && field.value !== "false";
  return <Box field={field} ticked={confirmed} required />;
}

type BoxProps = { field: ControlProps; ticked: boolean; required?: boolean };

function Box({ field, ticked, required }: BoxProps): ReactElement {
  const textId = `${field.labelId}-text`;
  return (
    <Option
      type="checkbox"
      text={field.description ?? ""}
      textId={textId}
      aria-labelledby={`${field.labelId} ${textId}`}
      checked={ticked}
      required={required}
      disabled={field.readonly}
      onChange={(event) => field.onChange?.({ target: { value: event.target.checked } })}
    />
  );
}
