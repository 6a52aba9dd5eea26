/*
 * Runs the handlers for the practice's people and their rights against prepared answers, and
 * checks which requests go out, in which order, and what the page holds afterwards. Each test gets
 * a page of its own from start(), with Ann as administrator and Ben as clinician, and overrides
 * just the answers it is about. Requests that change something are compared apart from those that
 * fetch, so a test can be strict about one kind without listing the other.
 */
import { expect, test, vi } from "vitest";
import { failure } from "../../../common/actions/fixture";
import { UIActions } from "../../../common/actions/UIActions";
import { openPage } from "../../../common/utils/pages/openPage";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { persist } from "../../../common/utils/store/persistent";
import { changeLevel } from "../../containers/PracticePermissionsContainer/changeLevel";
import { ADDRESS, GRANARY_ROAD, MANAGER, startPractice } from "../fixture";
import { PracticeActions } from ".";

// Vitest lifts both mocks above the imports, so the handlers get them too. openPage is a vi.fn()
// because the last test reads its calls; start() doesn't reset it, so a call made by an earlier
// test could show up there.
vi.mock("../../../common/actions/notify", () => ({ notify() {} }));
vi.mock("../../../common/utils/pages/openPage", () => ({ openPage: vi.fn() }));

const { AssociateDoctorWithPractice, CreateGPUser, CreatingGPUser, InvitingDoctor, RemoveUserFromPractice } =
  PracticeActions.Actions;
const { SelectUser, UpdateCreatingDoctorFields, UpdatePracticeUserReminder, UpdateUserPermissions } =
  PracticeActions.Actions;

const ANN = { id: 12, fullname: "Ann Bell", email: "ann@nhs.net", isManager: true };
const JOANN = { id: 14, fullname: "Jo Ann Hill", email: "joann@nhs.net" };
const BEN = { id: 13, fullname: "Ben Cole", isDoctor: true };

const SAVED = { success: true };
const ASSOCIATE = "postJson /api/admin/doctors/associate";
const SEARCH = "get /api/admin/doctors/public";
/**
 * The name under which a request is both answered and recorded: method, space, address.
 * ofAnn("admin") gives "post", then the practice's address, then "/users/12/admin".
 */
const ofAnn = (right: string): string => `post ${ADDRESS}/users/12/${right}`;

/** The page has its practice. What was sent is told without the requests that only fetch. */
function start(answers: Record<string, unknown> = {}) {
  const rights = ["admin", "manageDraftCases", "createDoctorCase", "reminder", "removeFromPractice"];
  // Later keys win, so a test's own answers replace the successes set here, as { [ASSOCIATE]:
  // failure(500) } would replace SAVED.
  const page = startPractice({
    [ASSOCIATE]: SAVED,
    [`delete ${ADDRESS}/doctors/12`]: SAVED,
    ...Object.fromEntries(rights.map((right) => [ofAnn(right), SAVED])),
    ...answers,
  });
  page.dispatch({ type: "SetCurrentView", args: "admin" });
  // The practice is put in by an action and not fetched, so fetched() starts out empty. The last
  // test relies on that.
  page.dispatch(PracticeActions.Actions.FetchedPractice({ ...GRANARY_ROAD, doctors: [BEN], admins: [ANN] }));
  const sent = () => page.requests.map(([name]) => name).filter((name) => !name.startsWith("get "));
  const fetched = () => page.requests.map(([name]) => name).filter((name) => name.startsWith("get "));
  const question = () => page.getState().get("ui").get("showConfirmation");
  return { ...page, sent, fetched, question };
}

/**
 * Turns an administrator and secretary into a clinician: one level is given and two are taken,
 * with three options set to false, which is a value to be saved and not the same as leaving them
 * out.
 */
const PERMISSIONS = {
  id: 12,
  practiceId: 6,
  access: false,
  manageDraftCases: false,
  linkDoctor: true,
  canCreateCase: false,
  newUserAddedReminder: false,
  userLockedAddedReminder: false,
};

test("whoever changes from one level to another has the new one before the old one goes", async () => {
  const { dispatch, sent } = start();
  expect(await dispatch(UpdateUserPermissions(PERMISSIONS))).toBe(true);
  // The clinician's level comes first because it is the one given, then the options, then the
  // levels that go. Both reminders travel in a single request, so six changes make five requests.
  expect(sent()).toEqual([
    ASSOCIATE,
    ofAnn("createDoctorCase"),
    ofAnn("reminder"),
    ofAnn("manageDraftCases"),
    // Her own right to change the others goes with it.
    ofAnn("admin"),
  ]);
});

test.each<[where: string, change: typeof UpdatePracticeUserReminder | typeof UpdateUserPermissions]>([
  ["in the grid", UpdatePracticeUserReminder],
  ["in the profile", UpdateUserPermissions],
])("a reminder that is chosen %s leaves the other one as a colleague has set it", async (_where, change) => {
  // The page still has Ann without this reminder; only the server's answer has it. The false
  // passed below therefore matches what the page showed and is no choice of the user's, so true
  // has to be sent back.
  const told = { ...GRANARY_ROAD, admins: [{ ...ANN, userLockedAddedReminder: true }] };
  const { dispatch, requests } = start({ [`get ${ADDRESS}`]: told });
  await dispatch(change({ id: 12, practiceId: 6, newUserAddedReminder: true, userLockedAddedReminder: false }));
  expect(requests).toContainEqual([ofAnn("reminder"), { newUserAddedReminder: true, userLockedAddedReminder: true }]);
});

// The requests expected after the failure. The practice is read again in both rows, and the user's
// own account only when the rights were their own.
test.each([
  { who: "somebody else", id: 12, asked: [`get ${ADDRESS}`] },
  { who: "the user", id: MANAGER.user.id, asked: [`get ${ADDRESS}`, "get /user/current"] },
])("when a step fails for $who, none follows, and the page shows what holds by now", async ({ id, asked }) => {
  const { dispatch, sent, fetched, alert } = start({
    [ASSOCIATE]: { success: false, errors: "no" },
    "get /user/current": MANAGER,
  });
  // Leaving access out keeps the question about giving up one's own level from coming up, so the
  // second row can run without an answer.
  expect(await dispatch(UpdateUserPermissions({ ...PERMISSIONS, id, access: undefined }))).toBe(false);
  expect(sent()).toEqual([ASSOCIATE]);
  // Before the first step it asks what her colleagues have chosen for her.
  expect(fetched()).toEqual([`get ${ADDRESS}`, ...asked]);
  expect(alert()).toBe("Unable to complete your request, please try again");
});

test("in the grid a level that could not be given takes none away, and the last one stays", async () => {
  // Ann is only an administrator. Choosing Secretary has to give that level before taking the old
  // one, so after the failure her administrator's level has not been touched and no second request
  // follows.
  const { dispatch, sent, alert } = start({ [ofAnn("manageDraftCases")]: failure(500) });
  const ann = persist(ANN);
  await changeLevel(dispatch, 6, ann, "Secretary");
  expect(sent()).toEqual([ofAnn("manageDraftCases")]);
  // The same ann is passed again, still with Admin as her one level. Choosing it would take it
  // away, so there is an alert and the count of requests stays at one.
  await changeLevel(dispatch, 6, ann, "Admin");
  expect(alert()).toBe("Please select at least one permission level.");
  expect(sent()).toHaveLength(1);
});

// Clinician and secretary exclude each other, so adding one ends the other. The administrator's
// level goes with either, and somebody already removed has no level left to end: neither of the
// last two rows expects a second request.
test.each([
  { was: { isDoctor: true }, becomes: { manageDraftCases: true }, ended: `delete ${ADDRESS}/doctors/12` },
  { was: { canManageDraftCases: true }, becomes: { doctorRole: true }, ended: ofAnn("manageDraftCases") },
  { was: { isDoctor: true }, becomes: { administrative: true }, ended: undefined },
  { was: { isDoctor: true, removed: true }, becomes: { manageDraftCases: true }, ended: undefined },
])("a colleague with $was who is added with $becomes is not clinician and secretary at once", async (change) => {
  const { dispatch, sent } = start();
  dispatch(PracticeActions.Actions.FetchedPractice({ ...GRANARY_ROAD, admins: [{ ...ANN, ...change.was }] }));
  const ann = { practiceId: 6, doctorId: 12, doctor: ANN, ifAddUser: true };
  await dispatch(AssociateDoctorWithPractice({ ...ann, ...change.becomes }));
  expect(sent()).toEqual([ASSOCIATE, ...(change.ended ? [change.ended] : [])]);
});

/**
 * The clinician's level is needed here: with Admin alone, the grid would refuse to take the last
 * level before any question came up.
 */
const SELF = { ...ANN, id: MANAGER.user.id, isDoctor: true };

test.each<[where: string, give: (dispatch: Dispatch) => Promise<unknown>]>([
  ["in the grid", (dispatch) => changeLevel(dispatch, 6, persist(SELF), "Admin")],
  ["in the profile", (dispatch) => dispatch(UpdateUserPermissions({ id: SELF.id, practiceId: 6, access: false }))],
])("%s administrators are asked before they give up their own level, and told why they can't", async (_where, give) => {
  const own = `post ${ADDRESS}/users/${SELF.id}/admin`;
  const { dispatch, sent, question, alert } = start({
    [own]: failure(400, { message: "This is the practice's last administrator." }),
    "get /user/current": MANAGER,
  });
  // Both answers are given on the same page, and sent() keeps growing. The no has to come first:
  // it must leave the list empty, so that the single request afterwards can only stem from the
  // yes.
  for (const [answer, requests] of [
    [false, []],
    [true, [own]],
  ] as const) {
    // Not awaited yet, as the promise settles only after the question has been answered below.
    const given = give(dispatch);
    await vi.waitFor(() => expect(question()?.get("title")).toBe("Give up your own access?"));
    dispatch(UIActions.Actions.HideConfirmation(answer));
    await given;
    expect(sent()).toEqual(requests);
  }
  expect(alert()).toBe("This is the practice's last administrator.");
});

test.each([
  { answer: { success: false, errors: "notAllowed" }, isOpen: true, text: "Unable to complete your request" },
  { answer: { success: false, errors: "unFinished" }, isOpen: false, text: "has not completed the registration" },
  { answer: SAVED, isOpen: false, text: "" },
])("the dialog for somebody with an account stays open after a refusal alone: $answer.errors", async (answered) => {
  const { dispatch, practice, alert } = start({ [ASSOCIATE]: answered.answer });
  dispatch(InvitingDoctor());
  await dispatch(AssociateDoctorWithPractice({ practiceId: 6, doctorId: 12, doctor: ANN, ifAddUser: true }));
  // InvitingDoctor has set "searching", and null means that the dialog is closed. A refusal keeps
  // it open, while an unfinished registration closes it despite its alert.
  expect(practice().get("searching") !== null).toBe(answered.isOpen);
  expect(alert()).toContain(answered.text);
});

// Jo Ann comes first in one row and alone in the next, so taking the first result, or any partial
// match, would fail. Only the very same address may be selected.
test.each([
  { search: { items: [JOANN, ANN] }, isOpen: false, chosen: ANN },
  { search: { items: [JOANN] }, isOpen: false, chosen: null },
  { search: failure(500), isOpen: true, chosen: undefined },
])(
  "an address that is taken leads to whoever has it, once they are found, and to nobody else",
  async ({ search, isOpen, chosen }) => {
    const { dispatch, practice, question } = start({ [`post ${ADDRESS}/users`]: failure(409), [SEARCH]: search });
    dispatch(CreatingGPUser({}));
    dispatch(UpdateCreatingDoctorFields({ email: ANN.email, levels: ["Clinician"] }));
    const creating = dispatch(CreateGPUser());
    await vi.waitFor(() => expect(question()?.get("title")).toBe("User already exists"));
    question()?.get("callback")?.(true);
    await creating;
    expect(practice().get("newDoctor") !== null).toBe(isOpen);
    // Null and undefined differ here: null is an open search with nobody selected, undefined is no
    // search at all, because the failed one left the form for the new account open.
    expect(practice().get("searching")?.get("selected")).toEqual(chosen);
  },
);

test("whoever is removed takes only their own profile along", async () => {
  const { dispatch, practice } = start();
  dispatch(SelectUser(BEN));
  // Ann is removed twice with the same answer. Only the profile that is open differs, and the
  // handler compares its id with the removed one.
  await dispatch(RemoveUserFromPractice({ id: 12, practiceId: 6 }));
  expect(practice().get("selectedUser")).toEqual(persist(BEN));
  dispatch(SelectUser(ANN));
  await dispatch(RemoveUserFromPractice({ id: 12, practiceId: 6 }));
  expect(practice().get("selectedUser")).toBe("deleted");
});

test("whoever has left the practice counts as removed, also when the answer is lost", async () => {
  // The removal fails, and the people read after it still list Ann, marked as removed. That counts
  // as gone just as much as missing from the list, hence no alert.
  const { dispatch, alert, practice } = start({
    [ofAnn("removeFromPractice")]: failure(),
    [`get ${ADDRESS}`]: { ...GRANARY_ROAD, doctors: [BEN, { ...ANN, removed: true }] },
  });
  dispatch(SelectUser(ANN));
  await dispatch(RemoveUserFromPractice({ id: 12, practiceId: 6 }));
  expect(alert()).toBe("");
  expect(practice().get("selectedUser")).toBe("deleted");
});

test("managers who remove themselves go on to their own page, and ask nothing more of the practice", async () => {
  const { id } = MANAGER.user;
  const { dispatch, fetched } = start({ [`post ${ADDRESS}/users/${id}/removeFromPractice`]: SAVED });
  await dispatch(RemoveUserFromPractice({ id, practiceId: 6 }));
  expect(vi.mocked(openPage).mock.calls).toEqual([["/"]]);
  expect(fetched()).toEqual([]);
});
