import { saveBeforeLeaving } from "../../common/utils/unsavedWork";

const DELAY = 2500;

/** Sends the draft as it is at this moment; tells whether the server has it. */
type Save = (isClosing: boolean) => Promise<boolean>;

let waiting: { timer: ReturnType<typeof setTimeout>; save: Save } | null = null;
let lastRequest: Promise<unknown> = Promise.resolve();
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
  if (!due || (await due.save(isClosing))) return true;
  // Whoever asks next has to try again.
  waiting ??= due;
  return false;
}

/** The case is given up, or goes to the server in another way. */
export function forgetWaitingSave(): void {
  if (waiting) clearTimeout(waiting.timer);
  waiting = null;
}

/** Requests that change a draft follow each other: the older one must not land last. */
export function afterLastRequest<Answer>(request: () => Promise<Answer>): Promise<Answer> {
  const answer = lastRequest.then(request, request);
  lastRequest = answer;
  return answer;
}
