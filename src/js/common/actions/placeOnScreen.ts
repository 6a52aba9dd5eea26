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

/** Shows a case list, the patients, one patient's record or the new-case view, one at a time. */
export const claimMainView = placeOnScreen();
