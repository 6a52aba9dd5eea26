import type { KeyboardEvent, MouseEvent } from "react";

/** For a table's row that is chosen wherever it is pressed. With `tabIndex` 0 it takes the keyboard, too. */
export const rowPresses = (choose: () => void) => ({
  onClick({ detail }: MouseEvent): void {
    // The row that was chosen before may close, and the second half of a double click would hit another one.
    if (detail <= 1) choose();
  },
  onKeyDown(event: KeyboardEvent): void {
    if (event.target !== event.currentTarget || !["Enter", " "].includes(event.key)) return;
    event.preventDefault();
    choose();
  },
});
