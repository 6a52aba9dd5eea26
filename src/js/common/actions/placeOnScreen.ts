/**
 * One place on the screen that several requests may want to fill. Their answers arrive in any order, so only the
 * latest request's answer is shown: `const isLatest = claimReport()` before it, `if (isLatest())` after it.
 */
export function placeOnScreen(): () => () => boolean {
  let latest = 0;
  return () => {
    latest += 1;
    const own = latest;
    return () => own === latest;
  };
}

/** The main place, for the lists and for the views that open at once: one of them is shown at a time. */
export const claimMainView = placeOnScreen();
