import type { ComponentProps, FormEvent, ReactElement } from "react";
import { cleanNumber } from "../../utils/texts/phoneNumbers";
import { SHOWN_DATE } from "../../utils/times/dates";
import { editMasked, fitMask } from "../../utils/typing/mask";
import { pastedDay } from "../../utils/typing/pastedDay";
import { TextBox } from "./TextBox";

type MaskedInputProps = Omit<ComponentProps<typeof TextBox>, "value" | "defaultValue" | "onInput"> & {
  mask: string;
  value: string;
};

const DATE_MASK = SHOWN_DATE.replace(/\w/g, "9");

/**
 * A text field that keeps to its mask, in which each "9" takes a digit. Places not yet typed are "_" in what it
 * reports; an empty field is "".
 */
export function MaskedInput({ mask, value, ...attributes }: MaskedInputProps): ReactElement {
  const shown = fitMask(mask, value);

  // Runs before `onChange`, whose listeners thus find the masked text in the field.
  const keepToMask = ({ currentTarget: field, nativeEvent }: FormEvent<HTMLInputElement>): void => {
    const { inputType, data } = nativeEvent as InputEvent;
    const day = mask === DATE_MASK && pastedDay(nativeEvent);
    if (day) {
      field.value = day.format(SHOWN_DATE);
      return;
    }
    const { text, caret } = editMasked(mask, shown, {
      text: field.value,
      caret: field.selectionStart ?? field.value.length,
      forwards: inputType === "deleteContentForward",
      // Ahead of the mask, which would keep a country's code and cut the number's end.
      inserted: cleanNumber(data),
    });
    field.value = text;
    field.setSelectionRange(caret, caret);
  };

  return <TextBox inputMode="numeric" {...attributes} value={shown} onInput={keepToMask} />;
}
