import type { ComponentProps, ReactElement } from "react";
import { TextBox } from "../../common/components/controls/TextBox";
import { useTypedText } from "../../common/utils/typing/useTypedText";

type TrimmedBoxProps = Omit<ComponentProps<typeof TextBox>, "value" | "onChange" | "onBlur"> & {
  value: string | null | undefined;
  onChange: (text: string) => void;
};

/** Blanks around a text are no part of it, and yet stand in the field until it is left: the next word may follow. */
export function TrimmedBox({ value, onChange, ...attributes }: TrimmedBoxProps): ReactElement {
  const field = useTypedText(value, (typed) => onChange(typed.trim()));
  return <TextBox aria-invalid={attributes.status === "error"} {...attributes} {...field} />;
}
