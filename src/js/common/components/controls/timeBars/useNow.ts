/*
 * Gives a component the UK date and the minutes since UK midnight: at 14:30 they are 14 * 60 + 30
 * = 870.
 */
import { ISO_DATE } from "../../../utils/times/dates";
import { ukTime } from "../../../utils/times/ukTime";
import { useOverTime } from "../../../utils/times/useOverTime";
import type { Now } from "./geometry";

export function useNow(): Now {
  return useOverTime(() => {
    const now = ukTime();
    return { today: now.format(ISO_DATE), minutes: now.hour() * 60 + now.minute() };
  });
}
