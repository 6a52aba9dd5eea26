/*
 * Gives today's date and the minutes since midnight by the local clock, so 13:45 becomes 825,
 * through useOverTime.
 */
import dayjs from "dayjs";
import { ISO_DATE } from "../../../../common/utils/dates";
import { useOverTime } from "../../../../common/utils/useOverTime";
import type { Now } from "./geometry";

export function useNow(): Now {
  return useOverTime(() => {
    const now = dayjs();
    return { today: now.format(ISO_DATE), minutes: now.hour() * 60 + now.minute() };
  });
}
