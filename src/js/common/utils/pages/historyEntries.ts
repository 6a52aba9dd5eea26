import { hasToAsk, mayLeave } from "../typing/unsavedWork";

/** The shown entry's number among the page's own: only by it can a step back, or to a link, be undone. */
let shown = 0;

/** From the shown entry to the one that the user wanted to see. */
let wanted = 0;
let isAgreed = false;
let isAskedFirst = false;

/** What the shown entry was when the page last looked. A dialog's own has the address of the page below it. */
let seen: { address: string; isDialogs: boolean } | undefined;

/** Each closes a dialog, the topmost last. */
const dialogs = new Set<() => void>();

/** Tells whether the page was at this entry before it was loaded. */
export function resumeEntry(): boolean {
  const number = numberOfEntry();
  shown = number ?? 0;
  mark();
  window.addEventListener("popstate", stepWithinAddress);
  return number !== undefined;
}

/** For a page whose addresses are its views. Where one leads through steps of a single view, nothing is lost. */
export function askBeforeLeaving(): void {
  isAskedFirst = true;
}

export function addEntry(address: string, state?: object): void {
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
 * its entry stays for the next one, and whoever comes past is led on.
 */
export function closeByStepBack(close: () => void): () => void {
  if (!seen) resumeEntry();
  dialogs.add(close);
  if (!seen?.isDialogs) addDialogsEntry();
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
  const steps = (numberOfEntry() ?? shown) - shown;
  if (steps === 0 || window.location.hash !== seen?.address) return;
  const cameFromDialogs = seen.isDialogs;
  shown += steps;
  look();
  const close = [...dialogs].at(-1);
  if (close && steps < 0) {
    // It may stay open, and is closed by the next step then.
    addDialogsEntry();
    close();
  } else if (steps === -1 ? cameFromDialogs : steps === 1 && seen.isDialogs) {
    window.history.go(steps);
  }
}

const addDialogsEntry = (): void => addEntry(window.location.hash, { isDialogs: true });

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
