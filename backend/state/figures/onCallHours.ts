import dayjs from "dayjs";
import { ISO_DATE } from "../../../src/js/common/utils/times/dates";
import type { Person } from "../people/people";
import type { State } from "../State";
import { isOnHoliday } from "../services/availability";
import { lastMinute, minuteAt, type RotaSlot } from "../services/rota";
import type { Period } from "./countedCases";
import { grouped, sum } from "./counting";

/** For how long somebody was on duty for a service, by its rota. */
export function onCallHours(state: State, person: Person, serviceId: number, { from, to }: Period): number {
  const now = Date.now();
  const [firstDay, lastDay] = [from, Math.min(to - 1, now)].map((time) => dayjs(time).format(ISO_DATE));
  const [today, minute] = [dayjs(now).format(ISO_DATE), minuteAt(now)];
  const days = grouped(
    state.rota.of(person, firstDay ?? "", serviceId).filter(({ date }) => date <= (lastDay ?? "")),
    ({ date }) => date,
  );
  const minutes = [...days].map(([date, slots]) =>
    isOnHoliday(state, person, serviceId, date) ? 0 : minutesIn(slots, date === today ? minute : Infinity),
  );
  return sum(minutes) / 60;
}

/** Times for all services may lie over those for one. */
function minutesIn(slots: RotaSlot[], until: number): number {
  let [total, reached] = [0, 0];
  for (const slot of slots.toSorted((a, b) => a.dailyMinutesFrom - b.dailyMinutesFrom)) {
    const end = Math.min(lastMinute(slot), until);
    total += Math.max(0, end - Math.max(slot.dailyMinutesFrom, reached));
    reached = Math.max(reached, end);
  }
  return total;
}
