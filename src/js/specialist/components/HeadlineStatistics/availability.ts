/*
 * Derives from the user record whether the specialist is rung and for which services. Services
 * that take calls are picked out, paired with a pause that is still running and sorted by name;
 * the state then follows from these pauses and the online status. Nothing is stored, so the result
 * holds for the given `now` and has to be worked out again later.
 */
import type { MapOf } from "immutable";
import type { Id } from "../../../common/records/people/UserRecord";
import { isSameId } from "../../../common/reducers/caseRows";
import type { UserState } from "../../../common/reducers/user";
import { serverNow } from "../../../common/utils/server/serverNow";
import { byName } from "../../../common/utils/texts/byName";
import { ukTime } from "../../../common/utils/times/ukTime";

/**
 * `endsWithDay` compares with a text in this very format, so the two must change together.
 */
const TIME_OF_DAY = "hh:mm a";

export const timeOfDay = (moment: number): string => ukTime(moment).format(TIME_OF_DAY);

/** A pause for the rest of the day ends with its last minute. */
export const endsWithDay = (till: number): boolean => timeOfDay(till) === "11:59 pm";

/** A service that takes calls; `pausedTill` is later than now. */
export type LiveService = { id: Id; name: string; pausedTill?: number };

export type Availability = {
  state: "offCall" | "onCall" | "paused" | "pausedForTheDay";
  services: LiveService[];
};

/** Whether the specialist is rung now, and for which services. */
export function availabilityOf(user: MapOf<UserState>, now = serverNow()): Availability {
  const services = (user.get("managingServices")?.toArray() ?? [])
    .filter((service) => service.get("isSpecialist") && service.get("supportsRealtimeCalls"))
    .map((service): LiveService => {
      const id = service.get("id");
      // Strictly later: a pause that ends at this very moment is over. If several match, the first
      // one counts.
      const pause = user.get("pauses")?.find((each) => isSameId(each.get("id"), id) && each.get("till") > now);
      return { id, name: service.get("name"), pausedTill: pause?.get("till") };
    })
    .sort(byName);
  return { state: stateOf(user.get("status") === "Online", services), services };
}

function stateOf(isOnCall: boolean, services: LiveService[]): Availability["state"] {
  if (!isOnCall) return "offCall";
  // One service without a pause is enough to be on call. If Ears is paused until 12:20 pm and Skin
  // until 11:59 pm, the state is "paused"; only when all of them last until 11:59 pm is it
  // "pausedForTheDay". An empty list passes both tests, so callers should look at `services`
  // first.
  if (!services.every(({ pausedTill }) => pausedTill)) return "onCall";
  return services.every(({ pausedTill = 0 }) => endsWithDay(pausedTill)) ? "pausedForTheDay" : "paused";
}
