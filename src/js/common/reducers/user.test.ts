/*
 * Calls the user reducer directly with plain actions, without a store. The cases cover what a
 * fetched record keeps, removes or defaults, whose questionnaires an image request offers, and
 * which actions close the user's panels.
 */
import { expect, test } from "vitest";
import type { UserRecord } from "../records/people/UserRecord";
import { INITIAL_USER_STATE, user } from "./user";

const RECORD: UserRecord = { user: { id: 7, username: "a@nhs.test" } };
/**
 * The merge is shallow: a case that passes its own user has to spread the one of RECORD to keep
 * the id and username.
 */
const fetched = (record: Partial<UserRecord>, state = INITIAL_USER_STATE) =>
  user(state, { type: "UserFetched", args: { ...RECORD, ...record } });

test("a fetch keeps what it does not know of the user, and takes away what has ended with the session", () => {
  const open = user(fetched({ ersSession: { businessFunction: "ADMIN" }, currentPracticeId: 1 }), {
    type: "ShowLearningZone",
    args: "tutorial",
  });
  // The second record names neither the session nor the practice, which must be enough to remove
  // both.
  const state = fetched({}, open);
  expect(state.get("learningZone")).toBe("tutorial");
  expect(state.get("ersSession")).toBeUndefined();
  expect(state.get("currentPracticeId")).toBeUndefined();
});

test.each([
  [undefined, true],
  [null, true],
  [true, true],
  [false, false],
])("terms that the server calls %s", (acceptedEula, accepted) => {
  // Only an explicit false counts as not accepted.
  expect(fetched({ acceptedEula }).get("acceptedEula")).toBe(accepted);
});

test.each([
  ["a referrer's practice", { isDoctor: true, isSpecialist: true }, 1, "Practice form"],
  ["a specialist's service", { isSpecialist: true }, 1, "Service form"],
  ["the service of a referrer who is at work there", { isDoctor: true, isSpecialist: true }, undefined, "Service form"],
  ["nobody's organisation", {}, 1, undefined],
])("a patient can be sent the questionnaires of %s", (_whose, roles, currentPracticeId, name) => {
  // Practice and service share the id 1, so that the form's name alone tells which organisation
  // was chosen. In the third case the missing practice id is what leads to the service.
  const organisation = (form: string) => [{ id: 1, name: "Elm", questionnaireForms: [{ id: 3, name: form }] }];
  const state = fetched({
    user: {
      ...RECORD.user,
      ...roles,
      practices: organisation("Practice form"),
      managingServices: organisation("Service form"),
    },
    currentPracticeId,
    currentManagingServiceId: 1,
  });
  const asked = user(state, { type: "ArrangePatientImageRequest", args: { id: 8, patient: { id: 9 } } });
  expect(asked.getIn(["imageRequest", "questionnaireForms", 0, "name"])).toBe(name);
});

test.each(["FetchedMessages", "FetchSpecialists", "Opened"])("%s takes the screen from the user's panels", (type) => {
  // The panel is opened first, since it is closed in the initial state and the last expectation
  // would hold without any reaction.
  const panel = user(INITIAL_USER_STATE, { type: "ShowCorrespondence" });
  expect(panel.get("showCorrespondence")).toBe(true);
  expect(user(panel, { type, args: {} }).get("showCorrespondence")).toBe(false);
});
