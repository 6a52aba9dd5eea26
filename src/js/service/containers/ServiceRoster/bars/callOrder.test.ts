/*
 * Checks who is called before whom on a day, and what a move or a new duty does to that order.
 * orderOf builds a small roster from strings in which each letter is a specialist, and passes it
 * through callOrderOf. The results of moveTo, placesToTake and orderWithDutyOf are then joined
 * into short texts to compare, while placeText is tested by itself.
 */
import { expect, test } from "vitest";
import type { Id } from "../../../../common/records/people/UserRecord";
import type { RosterEntry } from "../../../../common/records/services/RosterEntry";
import type { ServiceRecord } from "../../../../common/records/services/ServiceRecord";
import { persist } from "../../../../common/utils/store/persistent";
import { callOrderOf, moveTo, orderWithDutyOf, placesToTake, placeText } from "./callOrder";

const DAY = "2024-03-05";
const ROLE = 3;

/**
 * A letter may stand in several strings, but has to be in onDuty or off to be on the roster.
 */
type Given = { onDuty: string; off?: string; first?: string; hidden?: string; followed?: string; roles?: Id[] };

/** Specialists by their letters, in the server's order; "Z" belongs to the service and is not on the roster. */
function orderOf({ onDuty, off = "", first = "", hidden = "", followed = "", roles = [ROLE] }: Given) {
  // One bar of any kind puts somebody on duty. Whoever is followed gets no role, and so can't be
  // first on call.
  const entryOf = (id: string) =>
    ({
      specialist: { id, fullname: id, username: id, roles: followed.includes(id) ? [] : [{ id: ROLE }] },
      rosters: onDuty.includes(id) ? { [DAY]: [{ id: 1 }] } : {},
      firstOnCalls: first.includes(id) ? [{ date: DAY, role: ROLE }] : [],
      followed: followed.includes(id),
    }) as unknown as RosterEntry;
  // Those off duty come first here, so a test fails if callOrderOf doesn't put those on duty
  // before them.
  const roster = persist<RosterEntry[]>([...off, ...onDuty].map(entryOf));
  // The service itself calls in parallel; its one sequential pathway is enough to make the order
  // count.
  const service = { callStrategy: "Parallel", pathways: [{ callStrategy: "Sequential" }], specialists: [{ id: "Z" }] };
  return callOrderOf({
    service: persist(service as unknown as ServiceRecord),
    roster,
    shown: roster.filter((entry) => !hidden.includes(String(entry.get("specialist").get("id")))),
    day: DAY,
    roles,
  });
}

// After the case come the specialist, the place counted from 0, the new order and the new first on
// call. With A hidden and B followed, C leads and the screen shows C, B, D. B takes place 2 from
// D, which gives C, D, B, and A stays where it was: ACDBZ.
test.each<[string, Given, string, number, string | undefined, string | undefined]>([
  ["the first on call goes to the third place", { onDuty: "ABC", first: "A" }, "A", 2, "CBAZ", "C"],
  ["the second becomes first on call", { onDuty: "ABC", first: "A" }, "B", 0, "BACZ", "B"],
  ["the first on call is chosen once more", { onDuty: "ABC", first: "A" }, "A", 0, undefined, undefined],
  ["two others change places", { onDuty: "ABC", first: "A" }, "B", 2, "ACBZ", undefined],
  ["nobody is first on call without a role", { onDuty: "ABC", roles: [] }, "B", 0, "BACZ", undefined],
  ["whoever has the first place becomes first on call", { onDuty: "ABC" }, "A", 0, "ABCZ", "A"],
  ["whom the role hides keeps the place", { onDuty: "ABCD", hidden: "BC" }, "A", 1, "DBCAZ", undefined],
  [
    "whoever only shares the rota is never first",
    { onDuty: "ABCD", hidden: "A", followed: "B" },
    "B",
    2,
    "ACDBZ",
    undefined,
  ],
  ["whoever is off duty comes after all on duty", { off: "X", onDuty: "AB" }, "A", 1, "BAXZ", undefined],
])("%s", (_what, given, specialist, place, order, first) => {
  // A move that changes nothing gives undefined, which makes both compared values undefined.
  const change = moveTo(orderOf(given), specialist, place);
  expect([change?.specialistIds.join(""), change?.first?.userId]).toEqual([order, first]);
});

// The places are always those for A, counted from 1. In "BAC" with B followed, A leads the shown
// A, B, C: it can't change with B, who would become first, so 1 and 3 remain.
test.each<[string, Given, string]>([
  ["those of others on duty", { onDuty: "ABCD", off: "XY", hidden: "BC" }, "1 2"],
  ["the first of somebody off duty", { onDuty: "AB", off: "X", first: "X" }, "1 2 3"],
  ["none that makes somebody without the role first on call", { onDuty: "ABC", first: "A", followed: "B" }, "1 3"],
  ["none that leaves the first to another service's specialist", { onDuty: "BAC", followed: "B" }, "1 3"],
  ["not the first without the role", { onDuty: "ABC", first: "B", followed: "A" }, "2 3"],
])("a specialist can take %s", (_which, given, expected) => {
  const places = placesToTake(orderOf(given), "A").map((place) => place + 1);
  expect(places.join(" ")).toBe(expected);
});

test("places are told as people say them", () => {
  // 11 to 13 and 111 take "th" although they end in 1, 2 or 3; 21 takes "st" again.
  const texts = [0, 1, 2, 3, 10, 11, 12, 20, 110].map(placeText);
  expect(texts.join(", ").replaceAll(" on call", "")).toBe("First, 2nd, 3rd, 4th, 11th, 12th, 13th, 21st, 111th");
});

// Of A, B, C, X, Y, W, Z the last on duty is C, so W goes right behind it, and hiding B makes no
// difference. With nobody on duty the place is 0, the very front.
test.each<[string, Given, string, string | undefined]>([
  ["after those who have one", { onDuty: "ABC", off: "XYW", hidden: "B" }, "W", "ABCWXYZ"],
  ["also where nobody has one", { onDuty: "", off: "XYW" }, "W", "WXYZ"],
  ["no other place with a second one", { onDuty: "ABC" }, "B", undefined],
])("with the first duty of a day its specialist comes %s", (_where, given, specialist, order) => {
  expect(orderWithDutyOf(orderOf(given), specialist)?.join("")).toBe(order);
});
