import { browserBoxes } from "../../platform/browserBoxes";
import type { NewSchedule } from "../records/services/ScheduleEntry";
import { clashOf, forgetSent, noteSent } from "../utils/cases/sentSlots";
import { http } from "../utils/server/http";
import { attempt, faultOf } from "./attempt";
import type { Waiter } from "./whileBusy";

type Submission = {
  /** Sent along with the slot; it stays the same one without them. */
  fields?: object;
  onSaved?: () => Promise<unknown>;
};

type Answer = { success: boolean; message: string };

/** Adds a time to a rota. What it would lie over is only overwritten with the user's consent. */
export async function submitSlot(
  context: Waiter,
  slot: NewSchedule,
  { fields, onSaved }: Submission = {},
): Promise<"saved" | "declined" | "failed"> {
  const clash = clashOf(slot);
  if (clash && !browserBoxes().confirm(`${clash} Would you like to overwrite them?`)) return "declined";
  const create = async () => {
    const answer = await http.post<Answer>("/specialist/createSchedule", { ...slot, ...fields, force: true });
    if (answer.success) {
      forgetSent(slot);
      await onSaved?.();
    }
    return { answer };
  };
  noteSent(slot);
  const sent = await attempt(context, create, faultOf);
  if (sent?.answer.success) return "saved";
  // The server may have refused it only just now.
  noteSent(slot, sent?.answer.message);
  return sent ? submitSlot(context, slot, { fields, onSaved }) : "failed";
}
