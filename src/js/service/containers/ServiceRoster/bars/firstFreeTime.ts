import type { SlotTimes } from "../../../../common/components/controls/timeBars/geometry";
import { END_OF_DAY } from "../../../../common/utils/times/workingTime";

/** Where a service has no hours to come that day. */
const USUAL_START = 9 * 60;
const HOUR = 60;

type Day = {
  /** Those of the service. */
  hours: SlotTimes[];
  duties: SlotTimes[];
  /** What has been can't be planned. */
  earliest: number;
};

/** What a key puts on duty, which points at no time: the hours to come, as far as they are free. */
export function firstFreeTime({ hours, duties, earliest }: Day): SlotTimes | undefined {
  const toCome = hours.filter(({ endTime }) => endTime > earliest);
  const start = earliest || USUAL_START;
  return inOrder(toCome.length > 0 ? toCome : [{ startTime: start, endTime: start + HOUR }])
    .map((slot) => freePartOf(slot, duties, earliest))
    .find(({ startTime, endTime }) => startTime < endTime);
}

function freePartOf(slot: SlotTimes, duties: SlotTimes[], earliest: number): SlotTimes {
  let startTime = Math.max(slot.startTime, earliest);
  let endTime = Math.min(slot.endTime, END_OF_DAY);
  for (const duty of inOrder(duties)) {
    if (duty.startTime > startTime) endTime = Math.min(endTime, duty.startTime);
    else startTime = Math.max(startTime, duty.endTime);
  }
  return { startTime, endTime };
}

const inOrder = (slots: SlotTimes[]): SlotTimes[] => [...slots].sort((one, other) => one.startTime - other.startTime);
