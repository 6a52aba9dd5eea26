import { useSyncExternalStore } from "react";
import { type Slot, type SlotTimes, slotTimes } from "./slotTimes";

/** Where a booked slot stands now; whoever shows it is drawn again when that changes. */
export function useSlotTimes(slot: Slot): SlotTimes {
  useSyncExternalStore(everySecond, () => JSON.stringify(slotTimes(slot)));
  return slotTimes(slot);
}

function everySecond(onTick: () => void): () => void {
  const timer = setInterval(onTick, 1000);
  return () => clearInterval(timer);
}
