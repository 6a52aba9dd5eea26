import { type ComponentProps, type ReactElement, useState } from "react";
import { TextBox } from "./TextBox";

type NumberBoxProps = Omit<ComponentProps<typeof TextBox>, "value" | "type" | "onChange" | "onBlur"> & {
  value: number | string | null | undefined;
  onChange: (typed: string) => void;
};

/**
 * A number that is brought into its bounds while it is typed. The field shows that only when it is left: emptied, it
 * would hold the lowest number, and "3" would become "13".
 */
export function NumberBox({ value, onChange, ...attributes }: NumberBoxProps): ReactElement {
  const [typed, setTyped] = useState<string | null>(null);
  return (
    <TextBox
      {...attributes}
      type="number"
      value={typed ?? value ?? ""}
      onChange={({ target }) => {
        setTyped(target.value);
        onChange(target.value);
      }}
      onBlur={() => setTyped(null)}
    />
  );
}
