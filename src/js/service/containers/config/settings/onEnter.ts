import type { KeyboardEvent } from "react";

/** For the field of a row that adds something: Enter adds it, and does not save the settings around it. */
export const onEnter =
  (add: () => void) =>
  (event: KeyboardEvent): void => {
    if (event.key !== "Enter" || event.nativeEvent.isComposing) return;
    event.preventDefault();
    add();
  };

/** For a control that stands among the settings and is none of them. */
export const savesNothing = onEnter(() => {});
