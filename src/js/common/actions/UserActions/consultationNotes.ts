/*
 * Keeps the newest notes for each address in a map from the moment their saving begins until their
 * `onSaved` runs. Notes whose saving failed stay there, to be read by `latestNotes` and sent again
 * by `finishNotes`.
 */
import { holdWork, type UnsavedWork, type WorkName } from "../../utils/typing/unsavedWork";
import { claimText, saveText, type UnsavedText, unsavedWorkIn } from "../unsavedTexts";

/** The latest notes that the server may not have yet. */
const unsaved = new Map<WorkName, UnsavedText>();

export const notesOn = (address: string): WorkName => `notes ${address}`;

/** Every keystroke saves. */
export async function saveNotes(address: string, notes: string): Promise<void> {
  const name = notesOn(address);
  const text: UnsavedText = {
    name,
    address,
    fields: { notes },
    loss: "Your latest notes could not be saved.",
    onSaved: () => {
      // A later keystroke may have put newer notes under this name, and the end of an older save
      // must not remove them.
      if (unsaved.get(name) === text) unsaved.delete(name);
    },
  };
  holdWork(unsavedNotes);
  // Set before the save is awaited, so the notes are kept if it fails.
  unsaved.set(name, text);
  await saveText(text);
}

/** What the server did not take before is tried again. */
export async function finishNotes(address: string): Promise<void> {
  const text = unsaved.get(notesOn(address));
  if (text) await saveText(text);
}

export function latestNotes(address: string): string | undefined {
  return unsaved.get(notesOn(address))?.fields.notes as string | undefined;
}

export function forgetNotes(address: string): void {
  claimText(notesOn(address));
  unsaved.delete(notesOn(address));
}

function unsavedNotes(): UnsavedWork[] {
  return [...unsaved.values()].flatMap(unsavedWorkIn);
}
