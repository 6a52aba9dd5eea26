import { useOverTime } from "../../../../common/utils/times/useOverTime";
import { type Slot, type SlotTimes, slotTimes } from "./slotTimes";

/** Where a booked slot stands now; whoever shows it is drawn again when that changes. */
export const useSlotTimes = (slot: Slot): SlotTimes => useOverTime(() => slotTimes(slot));
