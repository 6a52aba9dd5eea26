import dayjs from "dayjs";
import type { NewSchedule } from "../../../src/js/common/records/services/ScheduleEntry";
import { serviceKey } from "../people/organisations";
import type { Person } from "../people/people";
import { Refusal } from "../Refusal";
import type { State } from "../State";
import { MIDNIGHT, type NewSlot, type RotaSlot, timeOn } from "./rota";
import { timeText } from "./rotaRecord";
import { isToCome, timesOf } from "./rotaTimes";

/** How long the consent to overwrite other times may take. */
const CONSENT = 60_000;
/** So many people in a text about clashes, and so many times of each. */
const NAMED = 3;

export type Planned = { success: true } | { success: false; message: string };

/** What lies over other times is refused first; the same wish again, soon after, takes their place. */
export function addToRota(state: State, planner: Person, specialist: Person, wish: NewSchedule): Planned {
  const serviceId = wish.hospitalDepartmentId ? Number(wish.hospitalDepartmentId) : undefined;
  if (!mayPlan(state, planner, { specialist, serviceId })) refusePlanner();
  const slots = timesOf(wish)
    .filter(isToCome)
    .map((times) => ({ ...times, specialist, serviceId }));
  if (slots.length === 0) throw new Refusal(400, "This time is over.");

  const clashes = clashesWith(state, planner, slots);
  if (clashes.length > 0 && !isConsent(state, planner, JSON.stringify([specialist.id, wish]))) {
    return { success: false, message: clashText(planner, clashes) };
  }
  putOnRota(state, slots, clashes, Boolean(wish.days?.length));
  return { success: true };
}

function isConsent({ rota }: State, { id }: Person, wish: string): boolean {
  const former = rota.refused.get(id);
  const isRepeated = former?.wish === wish && Date.now() - former.at < CONSENT;
  if (isRepeated) rota.refused.delete(id);
  else rota.refused.set(id, { wish, at: Date.now() });
  return isRepeated;
}

/** What the planner would overwrite. A time for all services stays beside the duties that one of them gives. */
export function clashesWith(state: State, planner: Person, slots: NewSlot[]): RotaSlot[] {
  const clashes = new Set(slots.flatMap((slot) => state.rota.clashesWith(slot)));
  return [...clashes].filter((clash) => mayPlan(state, planner, clash));
}

/** Before the question whether to overwrite them. */
export function clashText(planner: Person, clashes: RotaSlot[], mostTimes = NAMED): string {
  const specialists = [...new Set(clashes.map(({ specialist }) => specialist))];
  const sentences = specialists.slice(0, NAMED).map((specialist) => {
    const own = clashes.filter((clash) => clash.specialist === specialist);
    const named = own
      .slice(0, mostTimes)
      .map(
        ({ date, dailyMinutesFrom, dailyMinutesTo }) =>
          `${dayjs(date).format("ddd D MMM")} ${timeText(dailyMinutesFrom)} to ${timeText(dailyMinutesTo)}`,
      );
    const others = own.length - named.length;
    const who = specialist === planner ? "You are" : `${specialist.fullname} is`;
    return `${who} on call at these times already: ${named.join(", ")}${others > 0 ? ` and ${others} more` : ""}.`;
  });
  if (specialists.length > NAMED) sentences.push(`The same goes for ${specialists.length - NAMED} more.`);
  return sentences.join(" ");
}

export function putOnRota(state: State, slots: NewSlot[], replaced: RotaSlot[], isSeries = false): void {
  state.rota.remove(replaced);
  if (isSeries) state.rota.addSeries(slots);
  else for (const slot of slots) state.rota.add(slot);
  // Whoever had left their former time goes by the new one, once it has begun.
  for (const { specialist, date, dailyMinutesFrom } of slots) {
    const hasBegun = timeOn(date, dailyMinutesFrom) <= Date.now();
    if (hasBegun && specialist.onCallByHand?.isOn === false) specialist.onCallByHand = undefined;
  }
  for (const specialist of new Set(slots.map((slot) => slot.specialist))) state.changed(specialist);
}

/** To other minutes of the same day; it may lie over other times. */
export function moveOnRota(state: State, planner: Person, id: number, from: number, to: number): void {
  const slot = plannedSlot(state, planner, id);
  if (from >= to || to > MIDNIGHT) throw new Refusal(400, "This is no time of a day.");
  // It could not be brought back.
  if (!isToCome({ ...slot, dailyMinutesTo: to })) throw new Refusal(400, "This time is over.");
  Object.assign(slot, { dailyMinutesFrom: from, dailyMinutesTo: to });
  state.changed(slot.specialist);
}

/** Of a series, what was worked stays. */
export function removeFromRota(state: State, planner: Person, id: number, wholeSeries: boolean): void {
  const slot = plannedSlot(state, planner, id);
  state.rota.remove([slot, ...(wholeSeries ? state.rota.seriesOf(slot).filter(isToCome) : [])]);
  state.changed(slot.specialist);
}

/** Those of the specialist's services that have the time already keep theirs. */
export function copyToAllServices(state: State, specialist: Person, id: number): void {
  const { id: _, scheduledId: _series, ...slot } = plannedSlot(state, specialist, id);
  const copies = plannedServices(state, specialist).map((serviceId) => ({ ...slot, specialist, serviceId }));
  const isHeld = (copy: NewSlot) =>
    state.rota
      .clashesWith(copy)
      .some((other) => other.dailyMinutesFrom <= copy.dailyMinutesFrom && other.dailyMinutesTo >= copy.dailyMinutesTo);
  for (const copy of copies.filter((each) => !isHeld(each))) state.rota.add(copy);
  state.changed(specialist);
}

function plannedSlot(state: State, planner: Person, id: number): RotaSlot {
  const slot = state.rota.withId(id);
  if (!slot) throw new Refusal(404, "This time is on no rota any more.");
  return mayPlan(state, planner, slot) ? slot : refusePlanner();
}

function refusePlanner(): never {
  throw new Refusal(403, "You may not change this rota.");
}

type Owned = Pick<NewSlot, "specialist" | "serviceId">;

/** Without a service, the time is for all of them, and its owner's alone. */
function mayPlan(state: State, planner: Person, { specialist, serviceId }: Owned): boolean {
  if (serviceId !== undefined && managesRotaOf(state, planner, specialist, serviceId)) return true;
  if (planner !== specialist) return false;
  const planned = plannedServices(state, specialist);
  if (serviceId !== undefined) return planned.includes(serviceId);
  const services = state.memberships.of(specialist, "service").filter(({ roles }) => roles.isSpecialist);
  return planned.length > 0 && planned.length === services.length;
}

export function managesRotaOf({ memberships }: State, manager: Person, specialist: Person, id: number): boolean {
  const service = serviceKey({ id });
  const isWriter = memberships.find(manager, service)?.rights.canWrite === true;
  return isWriter && memberships.find(specialist, service)?.roles.isSpecialist === true;
}

/** Whose rota their specialists keep. */
const plannedServices = ({ memberships, services }: State, person: Person): number[] =>
  memberships
    .of(person, "service")
    .filter(({ organisation, roles }) => roles.isSpecialist && services.withId(organisation.id)?.freeRoster)
    .map(({ organisation }) => organisation.id);
