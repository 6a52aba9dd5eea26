import dayjs from "dayjs";
import { ISO_DATE } from "../../src/js/common/utils/dates";
import type { State } from "../state/State";
import { demoPerson } from "./people";

/** Who can be booked, and from when to when on each day; some of these hours touch. */
const HOURS: Record<string, [from: number, to: number][]> = {
  specialist: [
    [9, 12],
    [12, 13],
    [14, 17],
  ],
  colleague: [[13, 18]],
  smartcard: [
    [8, 11],
    [15, 18],
  ],
  partner: [[10, 12]],
  oncall: [[7, 19]],
};

/** Three weeks of it. */
export function addRota(state: State): void {
  const day = (offset: number) => dayjs().add(offset, "day").format(ISO_DATE);
  for (const [who, hours] of Object.entries(HOURS)) {
    for (const [from, to] of hours) {
      const times = { dailyMinutesFrom: from * 60, dailyMinutesTo: to * 60 };
      state.rota.add({ specialist: demoPerson(state, who), startDate: day(-3), endDate: day(20), ...times });
    }
  }
}
