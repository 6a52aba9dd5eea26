import type { ComponentProps, ReactElement } from "react";
import { TextBox } from "../../../../common/components/controls/TextBox";

/** The name of what is about to be added to a list. */
export function NameInput({
  hasError,
  ...attributes
}: ComponentProps<typeof TextBox> & { hasError: boolean }): ReactElement {
  return <TextBox {...attributes} status={hasError ? "error" : undefined} aria-invalid={hasError} />;
}
