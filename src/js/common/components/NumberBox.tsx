import type { ComponentProps, ReactElement } from "react";
import { useTypedText } from "../utils/useTypedText";
import { TextBox } from "./TextBox";

type NumberBoxProps = Omit<ComponentProps<typeof TextBox>, "value" | "type" | "onChange" | "onBlur"> & {
  value: number | string | null | undefined;
  onChange: (typed: string) => void;
};

/** A number that is brought into its bounds while it is typed. */
export function NumberBox({ value, onChange, ...attributes }: NumberBoxProps): ReactElement {
  return <TextBox {...attributes} type="number" {...useTypedText(value, onChange)} />;
}
