import type { ComponentProps, ReactElement } from "react";
import { TextBox } from "../../common/components/controls/TextBox";
import { useTypedText } from "../../common/utils/typing/useTypedText";

type NumberBoxProps = Omit<ComponentProps<typeof TextBox>, "value" | "type" | "onChange" | "onBlur"> & {
  value: number | string | null | undefined;
  onChange: (typed: string) => void;
};

/** A number that is brought into its bounds while it is typed. */
export function NumberBox({ value, onChange, ...attributes }: NumberBoxProps): ReactElement {
  return <TextBox {...attributes} type="number" {...useTypedText(value, onChange)} />;
}
