import type { KeyboardEvent } from "react";
import { firstClick } from "./firstClick";

/** For a table's row that is chosen wherever it is pressed. With `tabIndex` 0 it takes the keyboard, too. */
export const rowPresses = (choose: () => void) => ({
  onClick: firstClick(choose),
  onKeyDown(event: KeyboardEvent): void {
    if (event.target !== event.currentTarget || !["Enter", " "].includes(event.key)) return;
    event.preventDefault();
    choose();
  },
});
