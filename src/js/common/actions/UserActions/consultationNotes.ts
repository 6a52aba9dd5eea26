import { http } from "../../utils/http";
import { inTurn } from "../../utils/inTurn";
import { mustSucceed } from "../../utils/mustSucceed";
import { saveBeforeLeaving } from "../../utils/unsavedWork";
import { reportFailure } from "../attempt";

/** By the address that takes them: the latest notes that the server may not have yet. */
const unsaved = new Map<string, string>();

const afterLastSave = inTurn();
let isRegistered = false;

/** Every keystroke saves. An older text must not land last, so one request follows the other. */
export async function saveNotes(address: string, notes: string): Promise<void> {
  if (!isRegistered) saveBeforeLeaving(saveAll);
  isRegistered = true;
  unsaved.set(address, notes);
  await finishNotes(address);
}

/** Whether the server has the latest notes; what it did not take before is tried again. */
export function finishNotes(address: string): Promise<boolean> {
  return afterLastSave(() => send(address));
}

export function unsavedNotes(address: string): string | undefined {
  return unsaved.get(address);
}

export function forgetNotes(address: string): void {
  unsaved.delete(address);
}

async function send(address: string, keepalive = false): Promise<boolean> {
  const notes = unsaved.get(address);
  if (notes === undefined) return true;
  try {
    mustSucceed(await http.post(address, { notes }, { keepalive }));
  } catch (error) {
    reportFailure(error);
    return false;
  }
  if (unsaved.get(address) === notes) unsaved.delete(address);
  return true;
}

/** A page that is about to go waits for no turn. */
function saveAll(isClosing: boolean): Promise<unknown> {
  const addresses = [...unsaved.keys()];
  return Promise.all(addresses.map((address) => (isClosing ? send(address, true) : finishNotes(address))));
}
