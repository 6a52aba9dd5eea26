/*
 * Fills the rota of the cardiology service for two whole months, starting with the first day of
 * the current one. Duties are short rules of who, which hours and on which days; they are spread
 * over the list of days and become dated slots. The same list then serves for the pauses of one
 * specialist. Holidays, duties and the series are all reckoned from today, so they shift with the
 * day on which the state is filled.
 */
import dayjs, { type Dayjs } from "dayjs";
import { ISO_DATE } from "../../src/js/common/utils/times/dates";
import type { State } from "../state/State";
import { SERVICES } from "./organisations";
import { demoPerson } from "./people";
import { isWorkday } from "./serviceParts";

const { cardiology } = SERVICES;

type Duty = { who: string; hours: [from: number, to: number]; isOn?: (day: Dayjs) => boolean };

const inDays = (days: number) => dayjs().add(days, "day").format(ISO_DATE);

const holiday = () => ({ startDate: inDays(-2), endDate: inDays(5) });
/**
 * ISO dates have the year first, so comparing them as strings compares them as days. Both ends
 * count: from two days ago to five days ahead makes eight days.
 */
function isHoliday(day: Dayjs): boolean {
  const [{ startDate, endDate }, date] = [holiday(), day.format(ISO_DATE)];
  return startDate <= date && date <= endDate;
}

/**
 * Hours are whole hours of one day, with 24 for its end. A duty past midnight therefore needs two
 * entries, like evenings and nights. Without isOn it applies daily.
 */
const DUTIES: Duty[] = [
  { who: "smartcard", hours: [8, 11] },
  { who: "smartcard", hours: [15, 18] },
  { who: "valves", hours: [9, 17], isOn: isWorkday },
  { who: "away", hours: [9, 13], isOn: (day) => isWorkday(day) && !isHoliday(day) },
  { who: "evenings", hours: [17, 24] },
  { who: "nights", hours: [0, 9] },
];

/** Twice a week, and never on the weekday that today is. */
const SERIES: Duty = {
  who: "rhythm",
  hours: [13, 18],
  // Days with the weekday two or four after today's. On a Friday (5), Sunday gives (0 - 5 + 7) % 7
  // = 2 and Tuesday gives 4. Adding 7 keeps the remainder from being negative.
  isOn: (day) => [2, 4].includes((day.day() - dayjs().day() + 7) % 7),
};

/** This month and the next one, as the service's manager has planned them. */
export function addCardiologyRoster(state: State): void {
  const first = dayjs().startOf("month");
  const length = first.add(2, "month").diff(first, "day");
  const days = Array.from({ length }, (_, offset) => first.add(offset, "day"));
  // Hours become minutes since midnight: [17, 24] gives 1020 to 1440.
  const slotsOf = ({ who, hours: [from, to], isOn = () => true }: Duty) =>
    days.filter(isOn).map((day) => ({
      specialist: demoPerson(state, who),
      serviceId: cardiology.id,
      date: day.format(ISO_DATE),
      dailyMinutesFrom: from * 60,
      dailyMinutesTo: to * 60,
    }));

  for (const slot of DUTIES.flatMap(slotsOf)) state.rota.add(slot);
  state.rota.addSeries(slotsOf(SERIES));
  // The same dates as in isHoliday, so the roster has no duty for this person within the holiday.
  state.memberships.change(demoPerson(state, "away"), cardiology, { roles: { holidays: [holiday()] } });
  state.followedRotas.set(cardiology.id, new Set([demoPerson(state, "oncall")]));
  pauseSoFar(state, days);
}

/** A short one each morning, and the midday that cuts the duty in two. */
function pauseSoFar(state: State, days: Dayjs[]): void {
  const { pauses } = demoPerson(state, "valves");
  for (const day of days) {
    const at = (hour: number, minute = 0) => day.hour(hour).minute(minute).valueOf();
    // Pauses that have not begun yet are dropped. One that is under way stays, with an end still
    // to come.
    const taken = [
      { from: at(10, 30), till: at(10, 50), isLong: false },
      { from: at(12), till: at(13), isLong: true },
    ].filter(({ from }) => from < Date.now());
    pauses.push(...taken.map((pause) => ({ ...pause, serviceId: cardiology.id })));
  }
}
