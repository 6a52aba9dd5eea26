import { type ChangeEvent, useState } from "react";

type TextField = HTMLInputElement | HTMLTextAreaElement;

/**
 * For a field whose text is worked on while it is typed: put into its bounds, or replaced when there is none. The field
 * shows what came of it only when it is left. Emptied, it would hold another text under the cursor, and "3" would become
 * "13".
 */
export function useTypedText(value: string | number | null | undefined, onChange?: (typed: string) => void) {
  const [typed, setTyped] = useState<string | null>(null);
  return {
    value: typed ?? value ?? "",
    onChange({ target }: ChangeEvent<TextField>) {
      setTyped(target.value);
      onChange?.(target.value);
    },
    onBlur: () => setTyped(null),
  };
}
