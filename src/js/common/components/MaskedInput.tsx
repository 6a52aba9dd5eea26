import { useMask } from "@react-input/mask";
import { Input, type InputProps } from "antd";
import type { ReactElement } from "react";

const DIGIT = { "9": /\d/ };

/** A text field that keeps to its mask, in which each "9" takes a digit. */
export function MaskedInput({ mask, ...attributes }: InputProps & { mask: string }): ReactElement {
  const nativeInput = useMask({ mask, replacement: DIGIT });
  return (
    <Input
      {...attributes}
      ref={(input) => {
        if (input?.input) nativeInput.current = input.input;
      }}
    />
  );
}
