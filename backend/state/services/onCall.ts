import dayjs from "dayjs";
import type { Id, UserRecord } from "../../../src/js/common/records/people/UserRecord";
import type { COMMUNICATION_OPTIONS } from "../../../src/js/common/utils/cases/settingInheritance";
import { ISO_DATE } from "../../../src/js/common/utils/times/dates";
import type { Pause, Person } from "../people/people";
import { Refusal } from "../Refusal";
import type { State } from "../State";
import { hasDayOff, isOnHoliday } from "./availability";
import { byCallOrder } from "./callOrder";
import { type Choice, staffOf } from "./choice";
import { firstsOnCall, isFirstOnCall } from "./firstOnCall";
import type { Service } from "./services";
import { holdsRole, servicesOf, specialistsAt } from "./specialists";

const MINUTE = 60_000;
const WHOLE_DAY = 24 * 60;
/** Whoever goes on call outside their rota, and forgets it, is off call again after so long. */
const LONGEST_SHIFT = 12 * 60 * MINUTE;

type Availability = Pick<UserRecord, "status" | "onlineTill" | "pauses" | "pausedTill" | "isFirstOnCall">;

/** Whom the service rings, also those who are talking, in its call order; those who are first on call come first. */
export function specialistsOnCall(state: State, chosen: Choice | undefined, moment = Date.now()): Person[] {
  if (!chosen) return [];
  const choice = state.services.today(chosen);
  const { service } = choice;
  const staff = staffOf(choice);
  const date = dayjs(moment).format(ISO_DATE);
  const isMeant = (role?: Id) => staff.length === 0 || (role !== undefined && staff.includes(role));
  const firsts = firstsOnCall(state, service).flatMap(({ role, person }) => (isMeant(role) ? [person] : []));
  return specialistsAt(state, service)
    .filter((person) => isStaffOf(state, person, choice, date))
    .filter((person) => isOnCall(state, person, moment, Number(service.id)) && !pauseOf(person, service.id, moment))
    .toSorted(byCallOrder(state, service))
    .toSorted((one, other) => Number(firsts.includes(other)) - Number(firsts.includes(one)));
}

/** Whoever is there that day in another of their roles is at work, but not for this choice. */
export function isStaffOf(state: State, person: Person, choice: Choice, date: string): boolean {
  const { service } = choice;
  const staff = staffOf(choice);
  return (
    staff.length === 0 ||
    staff.some((role) => !hasDayOff(service, role, date) && holdsRole(state, person, service, role))
  );
}

/** For one service, or for any of theirs. Nobody is on their holidays. */
export function isOnCall(state: State, person: Person, moment = Date.now(), serviceId?: number): boolean {
  if (serviceId === undefined) {
    return servicesOf(state, person).some(({ id }) => isOnCall(state, person, moment, Number(id)));
  }
  if (isOnHoliday(state, person, serviceId, dayjs(moment).format(ISO_DATE))) return false;
  const { onCallByHand: byHand } = person;
  if (byHand && moment < byHand.till) return byHand.isOn;
  return state.rota.endOf(person, moment, serviceId) !== undefined;
}

export function goOnCall(person: Person, till = Date.now() + LONGEST_SHIFT): void {
  person.onCallByHand = { isOn: true, till };
}

/** Whoever leaves a time on their rota is on call again with the next one. */
export function toggleOnCall(state: State, person: Person): void {
  const services = servicesOf(state, person);
  if (services.length > 0 && services.every(({ id }) => isOnHoliday(state, person, id))) {
    throw new Refusal(400, "You are on holiday today, or your role has the day off.");
  }
  const till = dutyEnd(state, person, Date.now());
  if (isOnCall(state, person)) person.onCallByHand = till ? { isOn: false, till } : undefined;
  else if (till) person.onCallByHand = undefined;
  else goOnCall(person);
  if (isOnCall(state, person)) endBreaks(person);
  state.changed(person);
}

/** Of what stands on their rota at this moment. During a holiday from one of their services its times don't count. */
function dutyEnd(state: State, person: Person, moment: number): number | undefined {
  const date = dayjs(moment).format(ISO_DATE);
  const ends = servicesOf(state, person)
    .filter(({ id }) => !isOnHoliday(state, person, id, date))
    .flatMap(({ id }) => state.rota.endOf(person, moment, Number(id)) ?? []);
  if (ends.length === 0) return undefined;
  const end = Math.max(...ends);
  return dutyEnd(state, person, end) ?? end;
}

/** Without a service, for all of them; no minutes end the pause. */
export function pause(state: State, person: Person, minutes: number, isLong: boolean, serviceId?: number): void {
  const services = servicesOf(state, person).map(({ id }) => Number(id));
  const paused = serviceId === undefined ? services : services.filter((id) => id === serviceId);
  if (paused.length === 0) throw new Refusal(403, "You do not answer for this service.");
  const now = Date.now();
  const till = minutes >= WHOLE_DAY ? dayjs().endOf("day").valueOf() : now + minutes * MINUTE;
  for (const id of paused) {
    const former = pauseOf(person, id);
    // Whoever has left one service for the day is not back there after a short break from all.
    if (serviceId === undefined && minutes > 0 && former?.isLong && former.till > till) continue;
    if (former) former.till = now;
    if (minutes > 0) person.pauses.push({ serviceId: id, from: now, till, isLong });
  }
  state.changed(person);
}

/** Whoever has left a service for the day stays away from it. */
function endBreaks({ pauses }: Person): void {
  for (const pause of pauses) if (!pause.isLong) pause.till = Math.min(pause.till, Date.now());
}

function pauseOf({ pauses }: Person, id: Id, moment = Date.now()): Pause | undefined {
  return pauses.find(({ serviceId, till }) => serviceId === Number(id) && till > moment);
}

/** They are on call for something: one of their services takes calls. */
export const takesCalls = (state: State, person: Person) =>
  servicesOf(state, person).some((service) => offersAny(service, CALLS));

/** It needs to know when its specialists are there. */
export const isLive = (service: Partial<Service>): boolean => offersAny(service, [...CALLS, ...BOOKINGS]);

const CALLS = ["supportsCall", "supportsVideo"] as const;
const BOOKINGS = ["supportsBooking", "supportsVideoBooking", "supportsChat"] as const;

/** Also if only one of its pathways or triage hubs does. */
function offersAny(service: Partial<Service>, options: readonly (typeof COMMUNICATION_OPTIONS)[number][]): boolean {
  const { pathways = [] } = service;
  const nodes = [service, ...pathways, ...pathways.flatMap(({ triageHubs = [] }) => triageHubs)];
  return nodes.some((node) => options.some((option) => node[option]));
}

/** As the specialist's own pages show it. */
export function describeAvailability(state: State, person: Person): Availability {
  const services = servicesOf(state, person);
  if (services.length === 0) return {};
  const till = onCallTill(state, person);
  const pauses = services.flatMap(({ id }) => {
    const current = pauseOf(person, id);
    return current ? [{ id, till: current.till }] : [];
  });
  const live = services.filter(isLive);
  const livePauses = pauses.filter(({ id }) => live.some((service) => service.id === id));
  const isAllPaused = live.length > 0 && livePauses.length === live.length;
  return {
    status: till ? "Online" : "Offline",
    onlineTill: till ? timeText(till) : undefined,
    pauses,
    pausedTill: isAllPaused ? Math.min(...livePauses.map((each) => each.till)) : undefined,
    isFirstOnCall: isFirst(state, person),
  };
}

function onCallTill(state: State, person: Person): number | undefined {
  const now = Date.now();
  if (!isOnCall(state, person, now)) return undefined;
  const byHand = Math.max(now, person.onCallByHand?.till ?? 0);
  return Math.max(byHand, dutyEnd(state, person, now) ?? 0, dutyEnd(state, person, byHand) ?? 0);
}

function timeText(time: number): string {
  const end = dayjs(time);
  if (end.isSame(dayjs().add(1, "day").startOf("day"))) return "midnight";
  return end.format(end.isSame(dayjs(), "day") ? "hh:mm a" : "hh:mm a [on] ddd D MMM");
}

/** Tells those whose time on call, first or at all, or whose pause has begun or run out since the last look. */
export function followOnCall(state: State): void {
  const [before, now] = [state.onCallFollowed, Date.now()];
  state.onCallFollowed = now;
  for (const person of state.people.list()) {
    const hasResumed = person.pauses.some(({ till }) => till > before && till <= now);
    const has = (moment: number) => [isOnCall(state, person, moment), isFirst(state, person, moment)].join();
    if (hasResumed || has(before) !== has(now)) state.changed(person);
  }
}

function isFirst(state: State, person: Person, moment = Date.now()): boolean {
  const day = dayjs(moment).format(ISO_DATE);
  return servicesOf(state, person).some((service) => isFirstOnCall(state, person, service, day));
}
