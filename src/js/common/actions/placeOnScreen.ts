import { saveAtOnce } from "../utils/typing/autosave";

/**
 * One place on the screen that several requests may want to fill. Their answers arrive in any order, so only the
 * latest request's answer is shown: `const isLatest = claimReport()` before it, `if (isLatest())` after it.
 * `leave`: what has to be done for whatever had the place.
 */
export function placeOnScreen(leave = (): void => {}): Place {
  let latest = 0;
  const join = (): IsLatest => {
    const own = latest;
    return () => own === latest;
  };
  const claim = (): IsLatest => {
    leave();
    latest += 1;
    return join();
  };
  return Object.assign(claim, { join });
}

type IsLatest = () => boolean;

type Place = {
  (): IsLatest;
  /** For bringing up to date what is there already: it takes nothing from what was asked for before. */
  join(): IsLatest;
};

/** The main place, for the lists and for the views that open at once: one of them is shown at a time. */
export const claimMainView = placeOnScreen(saveAtOnce);

/** For what lies over the page: a link closes it, and keeps away what was asked for before. */
export function placeOverPage(): Place {
  const claim = placeOnScreen();
  // Before the link's own route claims the place.
  globalThis.window?.addEventListener("hashchange", claim, true);
  return claim;
}

/** A report is read over whatever else is shown. */
export const claimReport = placeOverPage();
