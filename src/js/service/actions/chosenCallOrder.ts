/*
 * Works out in which order the specialists on the screen are called, and settles an edited order
 * with the one the server has by now. Both sides go through inCallOrder, once with the state's
 * service and roster and once with freshly fetched ones, so that they can be compared. Ids become
 * names on the way to overLatest, and its result is reduced to whose order was chosen. Nothing is
 * saved here.
 */
import { List, type MapOf } from "immutable";
import { overLatest } from "../../common/actions/overLatest";
import type { Id } from "../../common/records/people/UserRecord";
import type { ServiceUserEntry } from "../../common/records/services/ServiceRecord";
import type { HandlerContext } from "../../common/utils/store/buildActions";
import { mapOf, type Persistent, persist } from "../../common/utils/store/persistent";
import { isSameOrder } from "../../common/utils/store/withEdits";
import { inCallOrder, isToCome } from "../utils/inCallOrder";
import { ownServiceAddress, serviceState } from "../utils/managedService";
import { fetchRoster } from "./fetchRoster";
import { fetchLatest } from "./saveConfiguration";

type Context = Pick<HandlerContext, "currentState" | "dispatch">;

/**
 * Null as long as no day is selected.
 */
export const shownDay = (context: Pick<Context, "currentState">): string | null =>
  serviceState(context).get("rosterParams").get("selectedDate");

/** Of the day on the screen. */
export function shownCallOrder(context: Pick<Context, "currentState">): Id[] {
  const service = serviceState(context);
  const specialists = inCallOrder(service.get("selected"), service.get("roster"), shownDay(context));
  return specialists.toArray().map((specialist) => specialist.get("id"));
}

type Orders = { stored: Id[]; edited: Id[]; day: string | null };

/**
 * Two orders can't be merged: whoever comes later sees the one that a colleague has saved meanwhile, and chooses.
 * Nothing when they would rather go back, or when the latest one could not be fetched.
 */
export async function chosenCallOrder(context: Context, orders: Orders): Promise<"own" | "theirs" | undefined> {
  const specialists = serviceState(context).get("selected")?.get("specialists");
  // Follows the order of the ids, not that of the specialists. An id that the selected service
  // doesn't know drops out: of 5 and 8, with 8 unknown, just 5 is left.
  const named = (ids: Id[]): List<Named> =>
    List(ids).flatMap((id) => specialists?.filter((one) => one.get("id") === id).map(nameOf) ?? []);
  const edited = named(orders.edited);
  const chosen = await overLatest(context, {
    fetch: () => fetchCallOrder(ownServiceAddress(context), orders.day),
    stored: named(orders.stored),
    edited,
    labels: { order: "Call order" },
  });
  // An undefined choice is passed on as it is. Any order other than the edited one counts as
  // theirs.
  return chosen && (isSameOrder(chosen, edited) ? "own" : "theirs");
}

type Named = MapOf<{ id: Id; name: string }>;

const nameOf = (specialist: Persistent<ServiceUserEntry>): Named =>
  mapOf({ id: specialist.get("id"), name: specialist.get("fullname") });

async function fetchCallOrder(address: string, day: string | null): Promise<List<Named>> {
  // The two requests don't depend on each other and run side by side. Without a day, or with one
  // that isToCome turns down, an empty roster stands in and no request is made for it.
  const [service, roster] = await Promise.all([
    fetchLatest(address),
    day && isToCome(day) ? fetchRoster(address, [day, day, day]) : [],
  ]);
  return inCallOrder(persist(service), persist(roster), day).map(nameOf);
}
