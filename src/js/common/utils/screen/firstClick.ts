/**
 * For a button that takes its row out of a list or moves it: another row lies under the pointer then, and the second half
 * of a double click would hit that one.
 */
export const firstClick =
  (act: () => void) =>
  ({ detail }: { detail: number }): void => {
    if (detail <= 1) act();
  };
