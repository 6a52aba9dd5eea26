import type { HandlerContext } from "../utils/store/buildActions";
import { mapOf } from "../utils/store/persistent";
import { clockTime, minutesOf } from "../utils/times/workingTime";
import { Finding } from "./Finding";
import { overLatest } from "./overLatest";
import { UIActions } from "./UIActions";

/** Minutes after midnight. */
export type SlotTimes = { startTime: number; endTime: number };

type Move = {
  /** Asks for the slot as others have left it; nothing when it has gone. */
  fetch: () => Promise<SlotTimes | undefined>;
  former: SlotTimes;
  moved: SlotTimes;
};

/** A time on a rota that is pulled at one end: the other end stays where somebody else has put it meanwhile. */
export async function movedSlot(
  context: Pick<HandlerContext, "dispatch">,
  { fetch, former, moved }: Move,
): Promise<SlotTimes | undefined> {
  const times = await overLatest(context, {
    async fetch() {
      const latest = await fetch();
      if (!latest) throw new Finding("Somebody else has removed this time meanwhile.");
      return asRead(latest);
    },
    stored: asRead(former),
    edited: asRead(moved),
    labels: { startTime: "From", endTime: "To" },
  });
  if (!times) return undefined;
  const [startTime, endTime] = [minutesOf(times.get("startTime")), minutesOf(times.get("endTime"))];
  if (startTime < endTime) return { startTime, endTime };
  await context.dispatch(
    UIActions.Actions.ShowAlert("Somebody else has moved this time meanwhile. Please look again."),
  );
  return undefined;
}

/** For whoever chooses between two of them. */
const asRead = ({ startTime, endTime }: SlotTimes) =>
  mapOf({ startTime: clockTime(startTime), endTime: clockTime(endTime) });
