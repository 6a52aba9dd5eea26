import dayjs from "dayjs";
import { ISO_DATE } from "../../../src/js/common/utils/times/dates";
import type { Person } from "../people/people";
import type { State } from "../State";
import type { Service } from "./services";

export const today = (): string => dayjs().format(ISO_DATE);

/** Without a day it is today; what has been stays as it was. */
export const fromNowOn = (day: string | null): string => (day && day > today() ? day : today());

/** Sorts people as the service calls them on that day; whoever has no place comes after them. */
export function byCallOrder({ callOrders }: State, { id }: Pick<Service, "id">, day = today()) {
  const places = new Map(callOrders.on(Number(id), day)?.map((person, place) => [person, place]));
  const placeOf = (person: Person) => places.get(person) ?? places.size;
  return (one: Person, other: Person): number => placeOf(one) - placeOf(other);
}
