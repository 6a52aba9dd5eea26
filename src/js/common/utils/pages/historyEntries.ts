import { hasToAsk, mayLeave } from "../typing/unsavedWork";

/** The shown entry's number among the page's own: only by it can a step back, or to a link, be undone. */
let shown = 0;

/** From the shown entry to the one that the user wanted to see. */
let wanted = 0;
let isAgreed = false;
let isAskedFirst = false;

/** What the shown entry was when the page last looked. A dialog's own has the address of the page below it. */
let seen: { address: string; isDialogs: boolean } | undefined;

/** Each closes a dialog, the topmost last, or else takes the page itself a step back. */
const dialogs = new Map<() => void, { isPage: boolean }>();

/**
 * Since the last step. Browsers pass over all entries of a page that adds one before: the next step back would leave the
 * application.
 */
let isTouched = false;

/** To browsers the page is still untouched after them. */
const UNNOTED_KEYS = ["Escape", "Shift", "Control", "Alt", "Meta"];

/** A step back was the dialog's, and the page goes to where it was. */
let isReturning = false;

/** Tells whether the page was at this entry before it was loaded. */
export function resumeEntry(): boolean {
  const number = numberOfEntry();
  shown = number ?? 0;
  mark();
  isTouched = navigator.userActivation?.hasBeenActive ?? true;
  for (const touch of ["click", "keydown"]) window.addEventListener(touch, noteTouch, true);
  window.addEventListener("popstate", stepWithinAddress);
  return number !== undefined;
}

/** For a page whose addresses are its views. Where one leads through steps of a single view, nothing is lost. */
export function askBeforeLeaving(): void {
  isAskedFirst = true;
}

export function addEntry(address: string, state?: object): void {
  // Nothing is left ahead to return to.
  isReturning = false;
  shown += 1;
  window.history.pushState({ ...state, number: shown }, "", address);
  look();
}

export function replaceEntry(address: string, state?: object): void {
  const isDialogs = seen?.isDialogs && address === seen.address;
  window.history.replaceState({ ...state, number: shown, isDialogs }, "", address);
  look();
}

/**
 * A step back closes the dialog, or has it ask, and the page below stays. What comes back is for when it has closed:
 * its entry stays for the next one, and whoever comes past is led on. `isPage`: it leads from one screen of the page to
 * the one before, and whoever leaves the page needs none of them.
 */
export function closeByStepBack(close: () => void, isPage = false): () => void {
  if (!seen) resumeEntry();
  dialogs.set(close, { isPage });
  addDialogsEntry();
  return () => void dialogs.delete(close);
}

/**
 * The browser shows another entry already. Where something would be lost it comes back first, so that the address tells
 * what is on the screen, and the user is asked whether to go there after all. `isKnown`: the page was there before.
 */
export function arriveAtEntry(arrive: (isKnown: boolean) => void): void {
  const number = numberOfEntry();
  const steps = (number ?? shown + 1) - shown;
  if (steps === 0) {
    // Without a wish to go on, the browser speaks late of an entry that the page stands at already.
    if (wanted !== 0) askToGo(wanted);
    wanted = 0;
  } else if (!isAgreed && isHeld()) {
    wanted = steps;
    window.history.go(-steps);
  } else {
    isAgreed = false;
    shown += steps;
    mark();
    // A link, several steps at once, or one before the dialog was touched: what it shows belongs to the page that is left.
    for (const [close, { isPage }] of [...dialogs].reverse()) if (!isPage) close();
    arrive(number !== undefined);
  }
}

/** At once, where nobody has to be asked. */
export function onceFree(go: () => void): void {
  if (isHeld()) mayLeave().then((isFree) => isFree && go());
  else go();
}

/** The browser tells of it only here, as the address is the same. */
function stepWithinAddress(): void {
  const number = numberOfEntry();
  const hasReturned = isReturning;
  isReturning = false;
  // A link has led here, and is no step.
  if (number === undefined) return;
  const steps = number - shown;
  isTouched = false;
  if (steps === 0 || window.location.hash !== seen?.address) return;
  const [close, top] = [...dialogs].at(-1) ?? [];
  if (top?.isPage && steps < -1 && !isHeld()) {
    // So far back the same address stands for another visit to the page.
    window.dispatchEvent(new HashChangeEvent("hashchange"));
    return;
  }
  const cameFromDialogs = seen.isDialogs;
  shown += steps;
  look();
  if (hasReturned) return;
  if (close && steps < 0) {
    // It may stay open, and is closed by the next step then.
    isReturning = true;
    window.history.go(-steps);
    close();
  } else if (steps === -1 ? cameFromDialogs : steps === 1 && seen.isDialogs) {
    window.history.go(steps);
  }
}

function noteTouch(event: Event): void {
  // Browsers count no click by a script either, such as the one that closes a menu.
  if (!event.isTrusted || (event instanceof KeyboardEvent && UNNOTED_KEYS.includes(event.key))) return;
  isTouched = true;
  addDialogsEntry();
}

function addDialogsEntry(): void {
  if (isTouched && dialogs.size > 0 && !seen?.isDialogs) addEntry(window.location.hash, { isDialogs: true });
}

function askToGo(steps: number): void {
  const asked = shown;
  onceFree(() => {
    // A call may have taken the screen meanwhile.
    if (shown !== asked) return;
    isAgreed = true;
    window.history.go(steps);
  });
}

const isHeld = (): boolean => isAskedFirst && hasToAsk();

const numberOfEntry = (): number | undefined => window.history.state?.number;

function mark(): void {
  window.history.replaceState({ ...window.history.state, number: shown }, "");
  look();
}

function look(): void {
  seen = { address: window.location.hash, isDialogs: Boolean(window.history.state?.isDialogs) };
}
