/*
 * Gives the UK date and the clock time in minutes, so 09:30 is 570, worked out inside
 * `useOverTime`.
 */
import { ISO_DATE } from "../../utils/dates";
import { ukTime } from "../../utils/ukTime";
import { useOverTime } from "../../utils/useOverTime";
import type { Now } from "./geometry";

export function useNow(): Now {
  return useOverTime(() => {
    const now = ukTime();
    return { today: now.format(ISO_DATE), minutes: now.hour() * 60 + now.minute() };
  });
}
