import { inTurn } from "../../common/utils/inTurn";
import { saveBeforeLeaving } from "../../common/utils/unsavedWork";

const DELAY = 2500;

/** Sends the draft as it is at this moment; tells whether the server has it. */
type Save = (isClosing: boolean) => Promise<boolean>;

let waiting: { timer: ReturnType<typeof setTimeout>; save: Save } | null = null;
const SAVED = Promise.resolve(true);

/** The latest save: it may still fail. */
let underway = SAVED;
let isRegistered = false;

/** Some time after the last of several edits. There is one written case, and so one save, in the whole application. */
export function saveSoon(save: Save): void {
  if (!isRegistered) saveBeforeLeaving(saveNow);
  isRegistered = true;
  forgetWaitingSave();
  waiting = { save, timer: setTimeout(() => void saveNow(), DELAY) };
}

/** What is still to be saved goes at once, before something else takes the case's place. */
export async function saveNow(isClosing = false): Promise<boolean> {
  const due = waiting;
  forgetWaitingSave();
  if (!due) return underway;
  underway = due.save(isClosing);
  if (await underway) return true;
  // Whoever asks next has to try again.
  waiting ??= due;
  underway = SAVED;
  return false;
}

/** The case is given up, or goes to the server in another way. */
export function forgetWaitingSave(): void {
  if (waiting) clearTimeout(waiting.timer);
  waiting = null;
}

/** The text goes to the server in another way. What comes back makes the save after all, should that fail. */
export function holdWaitingSave(): () => void {
  const held = waiting;
  forgetWaitingSave();
  return () => {
    if (held && !waiting) saveSoon(held.save);
  };
}

/** For requests that change a draft. */
export const afterLastRequest = inTurn();
