import { inTurn } from "../../../utils/server/inTurn";
import { autosaveAfter } from "../../../utils/typing/autosave";
import { holdWork, type UnsavedWork } from "../../../utils/typing/unsavedWork";

type Save = (isClosing: boolean) => unknown;

const autosave = autosaveAfter(1000);
const afterLastSave = inTurn();

/** Until its turn comes, or a later one takes its place. */
let waiting: Save | null = null;

/** Saves when the typing has paused, or its dialog is closed, or as the page goes. */
export function debouncedSaveEmail(save: Save): void {
  holdWork(unsavedEmail);
  waiting = save;
  autosave.saveSoon(() => saveWaitingEmail(false));
}

/** The same for a choice, which what was typed before must not undo. */
export function saveEmail(save: Save): void {
  debouncedSaveEmail(save);
  void saveWaitingEmail(false);
}

async function saveWaitingEmail(isClosing: boolean): Promise<boolean> {
  const due = waiting;
  const save = async (): Promise<void> => {
    if (waiting !== due) return;
    waiting = null;
    await due?.(isClosing);
  };
  autosave.drop();
  await (isClosing ? save() : afterLastSave(save));
  return true;
}

function unsavedEmail(): UnsavedWork[] {
  return waiting ? [{ name: "setting groupInbox", save: saveWaitingEmail }] : [];
}
