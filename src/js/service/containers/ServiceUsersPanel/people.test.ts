/*
 * Checks three rules about a service's people: when taking one more right would remove somebody
 * from the service, how the table is sorted, and in which list a person with two roles appears.
 */
import { List } from "immutable";
import { expect, test } from "vitest";
import type { ServiceUserEntry } from "../../../common/records/services/ServiceRecord";
import { persist } from "../../../common/utils/store/persistent";
import { CARDIOLOGY } from "../../actions/fixture";
import { specialistsAndAdmins } from "../../utils/peopleOf";
import { isAboutToBeUnlinked, type ServiceUser } from "./serviceUser";
import { sortUsers } from "./sortUsers";

/**
 * The given fields are spread last, so they can replace the defaults that are made from the id.
 */
const entry = (id: number, fields: Partial<ServiceUserEntry> = {}): ServiceUserEntry => ({
  id,
  fullname: `No. ${id}`,
  username: `${id}@nhs.test`,
  ...fields,
});
const ids = (users: List<ServiceUser>) => users.map((user) => user.get("id")).toArray();

// The answer is true for exactly one counted right. No rights at all make zero, and canRead with
// canBookErs makes two, so both are false; a specialist is false whatever the count.
test.each<[rights: Partial<ServiceUserEntry>, isUnlinked: boolean]>([
  [{ canReport: true }, true],
  // No button takes the second: it goes with the first.
  [{ canReport: true, canGenerateReportWithPID: true }, true],
  // Administrative access is the right to read.
  [{ isServiceAdmin: true, canRead: true }, true],
  [{ isServiceAdmin: true, canRead: true, canBookErs: true }, false],
  [{ isSpecialist: true, canReport: true }, false],
  [{}, false],
])("whether %j leaves the service with the next right: %s", (rights, isUnlinked) => {
  expect(isAboutToBeUnlinked(persist(entry(1, rights)))).toBe(isUnlinked);
});

// Persons 1 and 4 share the surname "Bell" and stay in the order 1, 4 both ways, because
// descending turns the comparison round and not the finished list. By title, 2 has null and 4 has
// none: both count as empty text, so they come first ascending and last descending.
test.each<["surname" | "introduction", "asc" | "desc", number[]]>([
  ["surname", "asc", [2, 1, 4, 3]],
  ["surname", "desc", [3, 1, 4, 2]],
  // Whoever has no title does not break the order of the others.
  ["introduction", "asc", [2, 4, 3, 1]],
  ["introduction", "desc", [1, 3, 2, 4]],
])("people sorted by %s, %s", (column, order, sorted) => {
  const people = [
    entry(1, { surname: "Bell", introduction: "Surgeon" }),
    entry(2, { surname: "Abbott", introduction: null }),
    entry(3, { surname: "de Vries", introduction: "Registrar" }),
    entry(4, { surname: "Bell" }),
  ];
  expect(ids(sortUsers(List(people.map((person) => persist(person))), column, order))).toEqual(sorted);
});

test("whoever is both is listed once, as a specialist", () => {
  // Person 2 is in both lists and is expected among the specialists only, which leaves 3 as the
  // one administrator.
  const service = { ...CARDIOLOGY, specialists: [entry(1), entry(2)], admins: [entry(3), entry(2)] };
  const { specialists, admins } = specialistsAndAdmins(persist(service));
  expect([ids(specialists), ids(admins)]).toEqual([[1, 2], [3]]);
});
