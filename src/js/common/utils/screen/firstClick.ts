/**
 * For what a double click is to press once. Its second half would take back what the first has done, or hit another row:
 * the list has moved up when one has left it.
 */
export const firstClick =
  (act: () => void) =>
  ({ detail }: { detail: number }): void => {
    if (detail <= 1) act();
  };
