/*
 * Lets specialists keep their own rota: add times or a series, move, remove, and copy them to
 * their other services. A wish is cut into slots of one day each, in minutes of that day, and past
 * ones are dropped before the rota is touched. Each change first passes mayPlan, which asks
 * whether the services concerned leave the rota to their specialists, and ends by reporting the
 * person as changed. Adding over existing times takes two equal requests, with the first
 * remembered in rota.refused.
 */
import dayjs, { type Dayjs } from "dayjs";
import type { NewSchedule } from "../../../src/js/common/records/ScheduleEntry";
import { ISO_DATE } from "../../../src/js/common/utils/dates";
import type { Person } from "../people/people";
import { Refusal } from "../Refusal";
import type { State } from "../State";
import { MIDNIGHT, type NewSlot, type RotaSlot, timeOn } from "./rota";
import { timeText } from "./rotaRecord";

/** How long the consent to overwrite other times may take. */
const CONSENT = 60_000;
/** Of a series. */
const MONTHS = 3;
const NAMED_CLASHES = 3;

/**
 * A clash is an answer rather than a Refusal, since it puts a question that the same request can
 * then confirm.
 */
type Answer = { success: true } | { success: false; message: string };

/** What lies over other times is refused first; the same wish again, soon after, takes their place. */
export function addToRota(state: State, person: Person, wish: NewSchedule): Answer {
  const { rota } = state;
  const serviceId = wish.hospitalDepartmentId ? Number(wish.hospitalDepartmentId) : undefined;
  mayPlan(state, person, serviceId);
  // Slots are judged one by one, so a series that began last week still adds its days to come.
  const slots = slotsOf(wish)
    .filter(isToCome)
    .map((times) => ({ ...times, specialist: person, serviceId }));
  if (slots.length === 0) throw new Refusal(400, "This time is over.");

  // One existing time may clash with several new slots; the Set keeps it from being named and
  // counted twice.
  const clashes = [...new Set(slots.flatMap((slot) => rota.clashesWith(slot)))];
  // isConsent is asked only when there are clashes, because asking also records the wish.
  if (clashes.length > 0 && !isConsent(state, person, wish)) return { success: false, message: clashText(clashes) };
  rota.remove(clashes);
  if (wish.days?.length) rota.addSeries(slots);
  else for (const slot of slots) rota.add(slot);
  // Whoever had left their former time goes by the new one, once it has begun.
  const hasBegun = slots.some(({ startDate, dailyMinutesFrom }) => timeOn(startDate, dailyMinutesFrom) <= Date.now());
  // Only a sign-off by hand is cleared. Without this it would outweigh the new time until it ran
  // out, as isOnCall looks at it before the rota.
  if (hasBegun && person.onCallByHand?.isOn === false) person.onCallByHand = undefined;
  state.changed(person);
  return { success: true };
}

/**
 * A wish refused at 10:00:00 and sent again at 10:00:59 is consent; at 10:01:00 it is a first
 * request again and starts a new minute. The comparison is by JSON text, so any change to the wish
 * asks anew.
 */
function isConsent({ rota }: State, { id }: Person, asked: NewSchedule): boolean {
  const [wish, former] = [JSON.stringify(asked), rota.refused.get(id)];
  const isRepeated = former?.wish === wish && Date.now() - former.at < CONSENT;
  // Consent is used up at once, so a third equal request that clashes is asked about again.
  if (isRepeated) rota.refused.delete(id);
  else rota.refused.set(id, { wish, at: Date.now() });
  return isRepeated;
}

/** Before the question whether to overwrite them. */
function clashText(clashes: RotaSlot[]): string {
  const named = clashes
    .slice(0, NAMED_CLASHES)
    .map(
      ({ startDate, dailyMinutesFrom, dailyMinutesTo }) =>
        `${dayjs(startDate).format("ddd D MMM")} ${timeText(dailyMinutesFrom)} to ${timeText(dailyMinutesTo)}`,
    );
  // With five clashes three are named and the text ends in "and 2 more"; with three or fewer the
  // ending is left out.
  const others = clashes.length - named.length;
  return `You are on call at these times already: ${named.join(", ")}${others > 0 ? ` and ${others} more` : ""}.`;
}

/** To other minutes of the same days; it may lie over other times. */
export function moveOnRota(state: State, person: Person, id: number, from: number, to: number): void {
  const slot = ownSlot(state, person, id);
  // A moved time has to stay within its day; one that runs past midnight exists only as two slots.
  if (from >= to || to > MIDNIGHT) throw new Refusal(400, "This is no time of a day.");
  // It could not be brought back.
  if (!isToCome({ ...slot, dailyMinutesTo: to })) throw new Refusal(400, "This time is over.");
  Object.assign(slot, { dailyMinutesFrom: from, dailyMinutesTo: to });
  state.changed(person);
}

export function removeFromRota(state: State, person: Person, id: number, wholeSeries: boolean): void {
  const slot = ownSlot(state, person, id);
  state.rota.remove(wholeSeries ? state.rota.seriesOf(slot) : [slot]);
  state.changed(person);
}

/** Those of the specialist's services that have the time already keep theirs. */
export function copyToAllServices(state: State, person: Person, id: number): void {
  // The id and the link to a series are dropped, so that a copy is a new time of its own and
  // removing the original's series does not name it.
  const { id: _, scheduledId: _series, ...slot } = ownSlot(state, person, id);
  const copies = plannedServices(state, person).map((serviceId) => ({ ...slot, serviceId }));
  // Held means that a single existing slot covers the whole copy: 9:00 to 17:00 covers 10:00 to
  // 12:00, but 11:00 to 17:00 does not cover 9:00 to 17:00, so there the copy is added on top. ISO
  // dates sort as text, which makes comparing the strings enough.
  const isHeld = (copy: NewSlot) =>
    state.rota
      .clashesWith(copy)
      .some(
        (other) =>
          other.dailyMinutesFrom <= copy.dailyMinutesFrom &&
          other.dailyMinutesTo >= copy.dailyMinutesTo &&
          other.startDate <= copy.startDate &&
          other.endDate >= copy.endDate,
      );
  // The filter has finished before the loop adds anything, so copies are checked against the rota
  // as it was and not against each other.
  for (const copy of copies.filter((each) => !isHeld(each))) state.rota.add(copy);
  state.changed(person);
}

/**
 * An unknown id and somebody else's slot get the same 404. The right to plan is checked here, so
 * moving, removing and copying all need it.
 */
function ownSlot(state: State, person: Person, id: number): RotaSlot {
  const slot = state.rota.withId(id);
  if (slot?.specialist !== person) throw new Refusal(404, "There is no such time on your rota.");
  mayPlan(state, person, slot.serviceId);
  return slot;
}

/** Without a service, the time is for all of them. */
function mayPlan(state: State, person: Person, serviceId: number | undefined): void {
  const planned = plannedServices(state, person);
  const services = state.memberships.of(person, "service").filter(({ roles }) => roles.isSpecialist);
  // The planned services are a subset of the specialist's, so equal counts mean all of them. With
  // two of three leaving the rota free, a time for all is refused, while one for either of the two
  // is allowed.
  const isAllowed =
    serviceId === undefined ? planned.length > 0 && planned.length === services.length : planned.includes(serviceId);
  if (!isAllowed) throw new Refusal(403, "The service keeps this rota itself.");
}

/** Whose rota their specialists keep. */
const plannedServices = ({ memberships, services }: State, person: Person): number[] =>
  memberships
    .of(person, "service")
    .filter(({ organisation, roles }) => roles.isSpecialist && services.withId(organisation.id)?.freeRoster)
    .map(({ organisation }) => organisation.id);

type Times = Pick<RotaSlot, "startDate" | "endDate" | "dailyMinutesFrom" | "dailyMinutesTo">;

/**
 * A time that ends at this very moment is over already.
 */
const isToCome = ({ endDate, dailyMinutesTo }: Times) => timeOn(endDate, dailyMinutesTo) > Date.now();

/** One for each day; a time that runs into the next day goes on there. */
function slotsOf({ dateFrom, dateTo, timeFrom, timeTo, days = [] }: NewSchedule): Times[] {
  const [first, last] = [dateFrom, dateTo].map((date) => dayjs(date, ISO_DATE, true)) as [Dayjs, Dayjs];
  // An end of 0:00 gives 0, which is read as the end of the day and not its beginning.
  const [from, to] = [minuteOf(timeFrom), minuteOf(timeTo) || MIDNIGHT];
  const isPossible = first.isValid() && last.isValid() && !last.isBefore(first) && from < MIDNIGHT && from !== to;
  if (!isPossible) throw new Refusal(400, "This is no time to be on call.");
  if (last.isAfter(first.add(MONTHS, "month"))) throw new Refusal(400, `A series lasts ${MONTHS} months at most.`);

  // Weekday names are matched by their beginning, so "Monday" fits the "Mon" that dayjs writes.
  // Without any names every day counts.
  const isMeant = (day: Dayjs) => days.length === 0 || days.some((name) => name.startsWith(day.format("ddd")));
  // Both ends belong to the span: from the 3rd to the 5th is a difference of 2 and gives three
  // days.
  return Array.from({ length: last.diff(first, "day") + 1 }, (_, offset) => first.add(offset, "day"))
    .filter(isMeant)
    .flatMap((day) => {
      if (from < to) return [timesOn(day, from, to)];
      // 22:00 to 6:00 becomes 1320 to MIDNIGHT and 0 to 360 on the next day. The weekday filter
      // has looked at the starting day only, so the second part may fall on a day not asked for,
      // or after the last date.
      return [timesOn(day, from, MIDNIGHT), timesOn(day.add(1, "day"), 0, to)];
    });
}

function timesOn(day: Dayjs, dailyMinutesFrom: number, dailyMinutesTo: number): Times {
  const date = day.format(ISO_DATE);
  return { startDate: date, endDate: date, dailyMinutesFrom, dailyMinutesTo };
}

/** Of "9:30". */
function minuteOf(time: string): number {
  const [, hours, minutes] = /^(\d{1,2}):([0-5]\d)$/.exec(time) ?? [];
  const minute = Number(hours) * 60 + Number(minutes);
  // Text that is no time makes the sum NaN. The negated comparison catches that too, whereas
  // minute > MIDNIGHT would let it through.
  if (!(minute <= MIDNIGHT)) throw new Refusal(400, "This is no time of day.");
  return minute;
}
