const PAUSE = 1000;

let waiting: ReturnType<typeof setTimeout> | undefined;

/** Saves when the typing has paused, also if the dialog is closed by then. */
export function debouncedSaveEmail(saveEmail: () => void): void {
  clearTimeout(waiting);
  waiting = setTimeout(saveEmail, PAUSE);
}

/** What was typed before a later choice must not undo it. */
export function dropWaitingEmail(): void {
  clearTimeout(waiting);
}
