import type { Id } from "../../../src/js/common/records/people/UserRecord";
import type { RosterBar, RosterEntry } from "../../../src/js/common/records/services/RosterEntry";
import type { Membership } from "../people/memberships";
import { serviceKey } from "../people/organisations";
import type { Pause } from "../people/people";
import { holidaysOf } from "./availability";
import { byCallOrder, today } from "./callOrder";
import { firstOnCallsOf } from "./firstOnCall";
import { followedBy } from "./followedRotas";
import { describeColleague } from "./managedService";
import { MIDNIGHT, minuteAt, type RotaSlot, timeOn } from "./rota";
import { managesRotaOf } from "./rotaPlanning";
import { slotsBetween, timeText } from "./rotaRecord";
import type { Managing } from "./servicePeople";
import type { Service } from "./services";
import { servicesOf } from "./specialists";

/** From a day to another one, both "YYYY-MM-DD" and included. */
type Period = readonly [from: string, to: string];

type Colleague = Omit<Membership, "organisation">;

const NOON = MIDNIGHT / 2;

/**
 * In the call order of `day`, the service's specialists and those of other services whose rotas it follows. Nobody is on
 * duty behind a closed account; the times stay for when it is open again.
 */
export function describeRoster(managing: Managing, periods: Period[], day: string | null): RosterEntry[] {
  const { state, manager, service } = managing;
  const compare = byCallOrder(state, service, day ?? today());
  const own = state.memberships.at(serviceKey(service)).filter(({ roles }) => roles.isSpecialist);

  const describe = (member: Colleague, services: Service[], followed: boolean): RosterEntry => {
    const { person } = member;
    const serviceIds = services.map(({ id }) => Number(id));
    const isMeant = ({ serviceId }: Pick<RotaSlot, "serviceId">) =>
      serviceId === undefined || serviceIds.includes(serviceId);
    const slots = periods.flatMap((period) => slotsBetween(state, person, ...period));
    return {
      specialist: describeColleague(state, service, member),
      rosters: barsByDay(slots.filter(isMeant), person.pauses.filter(isMeant)),
      firstOnCalls: periods.flatMap((period) => firstOnCallsOf(state, service, person, ...period)),
      followed,
      canManage: managesRotaOf(state, manager, person, Number(service.id)),
      holidays: serviceIds.flatMap((id) => holidaysOf(state, person, id)),
    };
  };
  const followed = followedBy(managing);
  return [...own, ...followed.map((person) => ({ person, roles: { isSpecialist: true }, rights: {} }))]
    .filter(({ person }) => !person.isDisabled)
    .toSorted((one, other) => compare(one.person, other.person))
    .map((member) => {
      const isFollowed = followed.includes(member.person);
      return describe(member, isFollowed ? servicesOf(state, member.person) : [service], isFollowed);
    });
}

/** A day without a time on duty has none. */
function barsByDay(slots: RotaSlot[], pauses: Pause[]): RosterEntry["rosters"] {
  const days = [...new Set(slots.map(({ date }) => date))];
  return Object.fromEntries(
    days.map((date) => {
      const duties = slots
        .filter((slot) => slot.date === date)
        .map(({ id, dailyMinutesFrom, dailyMinutesTo }) => barOn(id, dailyMinutesFrom, dailyMinutesTo));
      const isOnDuty = ({ fromMins, toMins }: RosterBar) =>
        duties.some((duty) => duty.fromMins < toMins && duty.toMins > fromMins);
      return [date, [...duties, ...pauses.map((pause) => pauseOn(date, pause)).filter(isOnDuty)]];
    }),
  );
}

function pauseOn(date: string, { serviceId, from, till, isLong }: Pause): RosterBar {
  const bar = barOn(`pause ${serviceId} ${from}`, minuteOf(date, from), minuteOf(date, till));
  return { ...bar, pause: true, isLongPause: isLong };
}

/** On the clock of that day, whose last millisecond is its end. */
function minuteOf(date: string, moment: number): number {
  if (moment < timeOn(date, 0)) return 0;
  if (moment >= timeOn(date, MIDNIGHT) - 1) return MIDNIGHT;
  return minuteAt(moment);
}

function barOn(id: Id, fromMins: number, toMins: number): RosterBar {
  return { id, fromMins, toMins, from: barTime(fromMins), to: barTime(toMins), pause: false, isLongPause: false };
}

/** As it was planned, also in the hour that a day in spring leaves out. */
const barTime = (minute: number): string => `${timeText(minute)} ${minute % MIDNIGHT < NOON ? "am" : "pm"}`;
