import { claimWizard } from "../actions/caseInWizard";

/** Whether the wizard still holds the case that all words since the last recording were written on. */
let isSameCase: (() => boolean) | null = null;

const never = (): boolean => false;

/** What the user says may be for a letter, or for another patient's case. */
export function noteDictation(fields: Element[]): void {
  if (fields.length === 0) return;
  const isOnCase = fields.every((field) => field.closest("[data-new-case]"));
  if (!isOnCase || isSameCase?.() === false) isSameCase = never;
  else isSameCase ??= claimWizard.join();
}

/**
 * For a recording, whose message doesn't say what it was made for. One that can't be told from another patient's belongs
 * to no case.
 */
export function isOfBuiltCase(): boolean {
  const isOfThisCase = isSameCase?.() ?? false;
  isSameCase = null;
  return isOfThisCase;
}
