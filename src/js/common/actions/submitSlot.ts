import { browserBoxes } from "../../platform/browserBoxes";
import type { NewSchedule } from "../records/services/ScheduleEntry";
import { clashOf, forgetSent, noteSent } from "../utils/cases/sentSlots";
import { http } from "../utils/server/http";
import { minutesOf } from "../utils/times/workingTime";
import { attempt, faultOf } from "./attempt";
import type { SlotTimes } from "./movedSlot";
import { ifLost, pastFailure } from "./pastFailure";
import type { Waiter } from "./whileBusy";

type Submission = {
  /** Asks for the times that the rota has by now, of the slot's specialist and service and on its first day. */
  fetchTimes: () => Promise<SlotTimes[]>;
  /** Sent along with the slot; it stays the same one without them. */
  fields?: object;
  onSaved?: () => Promise<unknown>;
};

type Answer = { success: boolean; message: string };

/** Adds a time to a rota. What it would lie over is only overwritten with the user's consent. */
export async function submitSlot(
  context: Waiter,
  slot: NewSchedule,
  { fetchTimes, fields, onSaved }: Submission,
): Promise<"saved" | "declined" | "failed"> {
  const clash = clashOf(slot);
  if (clash && !browserBoxes().confirm(`${clash} Would you like to overwrite them?`)) return "declined";
  const send = async () => ({
    answer: await http.post<Answer>("/specialist/createSchedule", { ...slot, ...fields, force: true }),
  });
  // Of a series one day doesn't tell.
  const isThere = async () => slot.dateFrom === slot.dateTo && (await fetchTimes()).some((times) => isAt(slot, times));
  const look = async (error: unknown) => {
    const answer = await ifLost(isThere)(error);
    return answer && { answer: { ...answer, message: "" } };
  };
  const create = async () => {
    const { answer } = await pastFailure(send, look);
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
  return sent ? submitSlot(context, slot, { fetchTimes, fields, onSaved }) : "failed";
}

/** A slot until midnight may end at "0:00". */
function isAt({ timeFrom, timeTo }: NewSchedule, { startTime, endTime }: SlotTimes): boolean {
  return minutesOf(timeFrom) === startTime && minutesOf(timeTo) % WHOLE_DAY === endTime % WHOLE_DAY;
}

const WHOLE_DAY = 1440;
