import type { SyntheticEvent } from "react";

type OnField = SyntheticEvent<HTMLInputElement>;

/** What the field with the focus held at first. */
let found = "";

function selectFound({ currentTarget: field }: OnField): void {
  if (field.value === found) field.select();
}

/** For the field of a stored password or key. A placeholder stands for it: it can be replaced, and not be added to. */
export const storedSecret = {
  type: "password",
  // The browser would offer the administrator's own.
  autoComplete: "new-password",
  onFocus(event: OnField): void {
    found = event.currentTarget.value;
    selectFound(event);
  },
  // A second click has put the cursor somewhere into it.
  onKeyDown: selectFound,
  onPaste: selectFound,
};
