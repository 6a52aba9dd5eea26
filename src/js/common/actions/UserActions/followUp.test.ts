/*
 * Checks which single thing `followUpOf` asks of a signed-in user on each kind of page. Every row
 * of the table goes through one test body, which builds a user record from the row's two parts and
 * compares the one answer. The constants hold users that several rows share, so a row spells out
 * just what makes its case different.
 */
import { expect, test } from "vitest";
import type { User, UserRecord } from "../../records/people/UserRecord";
import type { AppId } from "../../reducers/ui";
import { type FollowUp, followUpOf } from "./followUp";

/**
 * A row gives the user's own fields and the rest of the record separately; the test body joins
 * them again.
 */
type Session = Omit<UserRecord, "user">;
const HAS_NUMBER = { phoneNumber: "07700900123" };
const referrer = { ...HAS_NUMBER, isDoctor: true };
const specialist = {
  ...HAS_NUMBER,
  isSpecialist: true,
  managingServices: [{ id: 5, name: "Skin", isSpecialist: true }],
};
/**
 * Still a specialist as a user, but the entry for service 5 has no `isSpecialist`. With
 * `currentManagingServiceId: 5` the service is therefore found and refused, and "service" is asked
 * for.
 */
const manager = { ...specialist, managingServices: [{ id: 5, name: "Skin" }] };

// The columns are the title, the page, the user's fields, the rest of the record and the expected
// answer. The first row lacks both a number and a practice and expects "phoneNumber", which pins
// the order of the checks.
test.each<[string, AppId | undefined, Partial<User>, Session, FollowUp | null]>([
  ["no number, and no practice either", "doctor", { isDoctor: true, phoneNumber: "" }, {}, "phoneNumber"],
  ["no number on a page without an application", undefined, {}, {}, "phoneNumber"],
  ["a page without an application", undefined, referrer, {}, null],

  ["a referrer without a practice", "doctor", referrer, { justSignedIn: true }, "practice"],
  ["an assistant without a practice", "doctor", { ...HAS_NUMBER, isDoctorAssistant: true }, {}, "practice"],
  ["a referrer who signed in", "doctor", referrer, { currentPracticeId: 1, justSignedIn: true }, "caseOutcomes"],
  ["a referrer at work", "doctor", referrer, { currentPracticeId: 1 }, null],
  ["somebody else on the referrer's page", "doctor", HAS_NUMBER, {}, null],

  ["a specialist without a service", "specialist", specialist, {}, "service"],
  ["a service of others", "specialist", specialist, { currentManagingServiceId: 6 }, "service"],
  ["a service that is only managed", "specialist", manager, { currentManagingServiceId: 5 }, "service"],
  [
    "a specialist who signed in",
    "specialist",
    specialist,
    { currentManagingServiceId: 5, justSignedIn: true },
    "incompleteCases",
  ],
  ["a specialist at work", "specialist", specialist, { currentManagingServiceId: 5 }, null],
  ["somebody else on the specialist's page", "specialist", HAS_NUMBER, {}, null],

  ["a manager without a service", "service", HAS_NUMBER, {}, "service"],
  ["a manager at work", "service", HAS_NUMBER, { currentManagingServiceId: 5 }, null],
  ["a practice manager without a practice", "practice", { ...HAS_NUMBER, isAdmin: true }, {}, "practice"],
  ["a practice's other staff", "practice", HAS_NUMBER, {}, null],
  ["a commissioner without a group", "ccg", HAS_NUMBER, {}, "ccg"],
  ["who may not manage all users", "users", HAS_NUMBER, { canManageSystemUsers: false }, "ccg"],
  ["who manages all users", "users", HAS_NUMBER, { canManageSystemUsers: true }, null],
])("%s", (_who, appId, user, session, followUp) => {
  // `user` is spread after the defaults, so a row could replace the id or the name as well.
  expect(followUpOf(appId, { user: { id: 7, username: "a@nhs.test", ...user }, ...session })).toBe(followUp);
});
