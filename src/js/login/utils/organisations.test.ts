/*
 * Checks the rules for choosing an organisation: when there is a choice at all, the order, keys
 * and addresses of the entries, and which frequent sign-in is still on offer. The small
 * organisations below are shared by the tests.
 */
import { describe, expect, test } from "vitest";
import type { UserOrganisationAnswer } from "../../common/records/people/UserOrganisationAnswer";
import { entriesOf, entryAddress, entryKey, frequentLogin, isSimplePermissions } from "./organisations";

const NOTHING: UserOrganisationAnswer = { managingPractices: [], managingServices: [], managingCcgs: [] };
const ELM = { id: 10, name: "Elm Surgery", isDoctor: true };
/**
 * Shares its id with the cardiology service, so a key made of the id alone would name both.
 * Without isDoctor it leads to the practice's page instead of the doctor's.
 */
const OAK = { id: 9, name: "Oak Surgery" };
const HEART = { id: 9, name: "Cardiology", isSpecialist: true };
const NORTH = { id: 2, name: "North" };

describe("there is nothing to choose", () => {
  // Rights in the system count as one, however many: two rights alone give 1, one right and one
  // organisation give 2.
  test.each<[string, Partial<UserOrganisationAnswer>, boolean]>([
    ["with no organisation", {}, true],
    ["with one", { managingPractices: [ELM] }, true],
    ["with every right in the system and no organisation", { canAdministerSystem: true, canReportUsage: true }, true],
    ["with one right and one organisation", { canReportUsage: true, managingCcgs: [NORTH] }, false],
    ["with two kinds of organisation", { managingPractices: [ELM], managingServices: [HEART] }, false],
  ])("%s: %#", (_what, answer, expected) => {
    expect(isSimplePermissions({ ...NOTHING, ...answer })).toBe(expected);
  });
});

test("the choices come in their order, each with its own page", () => {
  const answer = {
    canAdministerSystem: true,
    managingPractices: [ELM, OAK],
    managingServices: [HEART],
    managingCcgs: [NORTH],
  };
  // Practice 9 comes before practice 10 although the answer lists them the other way round and
  // "10" sorts before "9" as text.
  expect(entriesOf(answer, false).map((entry) => [entryKey(entry), entryAddress(entry)])).toEqual([
    ["/vornalixAdmin", "/vornalixAdmin"],
    ["/reports", "/reports"],
    ["service_9", "/specialist?id=9"],
    ["practice_9", "/practices?id=9"],
    ["practice_10", "/doctor?id=10"],
    ["ccg_2", "/ccgs?id=2"],
  ]);
  // The two system areas drop out of the six entries.
  expect(entriesOf(answer, true)).toHaveLength(4);
});

describe("the most frequent sign-in", () => {
  const answer = { ...NOTHING, managingPractices: [ELM], managingServices: [HEART] };

  test.each<[NonNullable<UserOrganisationAnswer["mostLoginRecord"]>, object | null]>([
    [
      { app: "doctor", organisationId: "10" },
      { organisation: "Elm Surgery", isClinician: true, page: "doctor" },
    ],
    [
      { app: "service", organisationId: 9 },
      { organisation: "Cardiology", isClinician: false, page: "services" },
    ],
    [{ app: "users" }, { organisation: "System", isClinician: false, page: "vornalixAdmin" }],
    [{ app: "practice", organisationId: 9 }, null],
  ])("%j", (mostLoginRecord, expected) => {
    // The id "10" given as text still finds practice 10, while practice 9 is not in this answer
    // and gives null.
    const found = frequentLogin({ ...answer, mostLoginRecord });
    if (expected) expect(found).toMatchObject(expected);
    else expect(found).toBeNull();
  });
});
