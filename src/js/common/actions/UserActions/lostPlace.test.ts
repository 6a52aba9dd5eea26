/*
 * Checks when a user counts as having lost the place or the role that the open page needs, and
 * which sentence says so. Each run first stores a record in which all is well, then fetches the
 * user again with a different answer, and finally gives the old record back, which must lift the
 * loss. A separate test covers what becomes of unsaved text in the meantime.
 */
import { expect, test, vi } from "vitest";
import type { OrganisationEntry, User, UserRecord } from "../../records/people/UserRecord";
import type { AppId } from "../../reducers/ui";
import { failure, startWith, stubPage } from "../fixture";
import { saveText, type UnsavedText } from "../unsavedTexts";
import { UserActions } from ".";

const { FetchUser, UserFetched } = UserActions.Actions;

/**
 * The fetched lists of organisations are empty, so a name such as "Elm" has to come from what was
 * known before the loss.
 */
const NOWHERE = { managingServices: [], managingPractices: [], managingCcgs: [] };

/**
 * Practice 1 is current both for working and for managing, so the same record serves the "doctor"
 * and the "practice" page. Its rights stand on the user, whereas those of a service stand on the
 * entry in the list.
 */
const inPractice = (rights: Partial<User>): UserRecord => ({
  user: { id: 7, username: "gp", phoneNumber: "1", managingPractices: [{ id: 1, name: "Elm" }], ...rights },
  currentPracticeId: 1,
  currentManagingPracticeId: 1,
});
const inService = (rights: Partial<OrganisationEntry>): UserRecord => ({
  user: { id: 7, username: "skin", phoneNumber: "1", managingServices: [{ id: 5, name: "Skin", ...rights }] },
  currentManagingServiceId: 5,
});
/**
 * Still signed in, but with neither a current practice nor one in the list.
 */
const removed: UserRecord = { user: { id: 7, username: "gp", phoneNumber: "1", managingPractices: [] } };

// The columns are the title, the page, the record before, the answers to the next fetch in order,
// and the expected sentence. The last row loses `canReport` but keeps `canRead`; a single
// remaining right is enough for the page, so no sentence is expected.
test.each<[string, AppId, UserRecord, unknown[], string | undefined]>([
  [
    "is removed from the practice",
    "doctor",
    inPractice({ isDoctor: true }),
    [failure(403), removed],
    "You no longer work for Elm.",
  ],
  [
    "only administers it from now on",
    "doctor",
    inPractice({ isDoctor: true }),
    [inPractice({ isDoctor: false, isAdmin: true })],
    "You are no longer a clinician at Elm.",
  ],
  [
    "only administers the service from now on",
    "specialist",
    inService({ isSpecialist: true }),
    [inService({ canRead: true })],
    "You are no longer a specialist at Skin.",
  ],
  [
    "manages nothing of the service any more",
    "service",
    inService({ canReport: true }),
    [inService({ isSpecialist: false })],
    "You are no longer an administrator at Skin.",
  ],
  [
    "keeps one of two rights",
    "practice",
    inPractice({ canRead: true, canReport: true }),
    [inPractice({ canRead: true, canReport: false })],
    undefined,
  ],
])("whoever %s", async (_what, app, before, answers, reason) => {
  stubPage("/");
  vi.stubGlobal("localStorage", { getItem: () => null, setItem: () => {} });
  const { dispatch, getState } = startWith(
    { "get /user/current": () => answers.shift(), "get /user/organisations": NOWHERE },
    app,
  );
  const lost = () => getState().getIn(["user", "lostAccess"])?.reason;
  // Sets the starting point. The loss is found by comparing with the state before, so without this
  // the fetch would have nothing to compare with.
  await dispatch(UserFetched(before));

  await dispatch(FetchUser());
  expect(lost()).toBe(reason);

  // The row's own answers are used up by now, so the next fetch gets the record from before the
  // loss.
  answers.push(before);
  await dispatch(FetchUser());
  expect(lost(), "it was given back").toBeUndefined();
});

test("what can't be saved for want of a place is not called sent or deleted", async () => {
  stubPage("/");
  vi.stubGlobal("localStorage", { getItem: () => null, setItem: () => {} });
  vi.spyOn(console, "error").mockReturnValue();
  const before = inPractice({ isDoctor: true });
  // The first fetch uses up the refusal and the record without a practice; the second gets the old
  // record again.
  const answers = [failure(403), removed, before];
  const { dispatch } = startWith(
    { "get /user/current": () => answers.shift(), "get /user/organisations": NOWHERE, "post /draft": failure(403) },
    "doctor",
  );
  const onGone = vi.fn();
  const text: UnsavedText = { name: "case 12", address: "/draft", fields: { text: "Itching" }, onSaved() {}, onGone };
  await dispatch(UserFetched(before));
  await dispatch(FetchUser());
  // The refusal may be due to the lost place, so it is no proof that the draft is gone. The text
  // counts as unsaved and `onGone` stays silent.
  expect(await saveText(text)).toBe(false);
  expect(onGone).not.toHaveBeenCalled();

  // The draft is refused exactly as before, but the user has the practice again, so this time the
  // refusal does mean that the draft is gone.
  await dispatch(FetchUser());
  await saveText(text);
  expect(onGone, "it has its place again").toHaveBeenCalledOnce();
});
