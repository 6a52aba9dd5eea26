/*
 * Runs the actions of user management against prepared answers, and checks which requests go out,
 * what the state holds afterwards and what is told on the screen. `start` lays the answers of a
 * test over a common set, so a test names just the addresses that matter to it. Many tests hold an
 * answer back or let a record change between two fetches, because the rules at stake are about
 * colleagues, lost answers and quick presses that cross a change on its way.
 */
import { expect, test, vi } from "vitest";
import { failure, laterAnswer } from "../../common/actions/fixture";
import { UIActions } from "../../common/actions/UIActions";
import type { OrganisationStructure } from "../../common/records/administration/OrganisationTree";
import type { OrganisationUserEntry } from "../../common/records/administration/OrganisationUser";
import type { DeferredAction } from "../../common/utils/store/buildActions";
import { startAdministrator } from "../../vornalixAdmin/fixture";
import { UserManagementActions } from "./UserManagementActions";

const { AddToAdministrativeEntity, GrantSystemPermission } = UserManagementActions.Actions;
const { CancelEditingUser, CreatingUser, FetchOrganisations, FetchOrganisationsByCcgId, MakeTestCall, SaveUser } =
  UserManagementActions.Actions;
const { SelectOrganisation, SelectUser, ToggleAccount, UpdateRolesOfClinicalEntity, UpdateSearchKeyword } =
  UserManagementActions.Actions;
const { AddToClinicalEntity, RemoveFromClinicalEntity } = UserManagementActions.Actions;
const { EditingUser, ResendUserInvitation, ToggleSmartCardAuthentication, UpdateUserField } =
  UserManagementActions.Actions;

/**
 * Her id 12 is part of the addresses below, and her username is one that `SaveUser` accepts.
 */
const ANN: OrganisationUserEntry = {
  id: 12,
  fullname: "Ann Bell",
  username: "ann@nhs.net",
  phoneNumber: "",
  enabled: true,
};
const BEN: OrganisationUserEntry = { id: 13, fullname: "Ben Cole", username: "ben@nhs.net" };
const SURGERY = { key: "31/practices/6", title: "Granary Road Surgery" };
/**
 * With `isFetchedAll` false, the first `SelectUser` has to fetch the whole tree.
 */
const GROUPS: OrganisationStructure = { ccgs: [{ key: "12", title: "Vale" }], isFetchedAll: false };
const EVERYTHING: OrganisationStructure = {
  ccgs: [
    { key: "12", title: "Vale", children: [] },
    { key: "31", title: "Moor", children: [{ key: "31/practices", title: "Practices", children: [SURGERY] }] },
  ],
  isFetchedAll: true,
};

const STRUCTURE = "get /api/admin/users/structure";
const SEARCH = "post /api/admin/users/organisations/";
const DETAILS = "post /api/admin/users/details";

/**
 * `answers` is spread last, so an answer given by a test replaces the common one at the same
 * address.
 */
async function start(answers: Record<string, unknown> = {}) {
  const page = startAdministrator({
    // One address serves both forms of the tree; the query decides which.
    [STRUCTURE]: (query?: { isFetchAll?: boolean }) => (query?.isFetchAll ? EVERYTHING : GROUPS),
    [SEARCH]: { users: [ANN, BEN], count: 2, offset: 0, max: 5 },
    // Goes by the id asked for, so that choosing Ben after Ann really changes the record in the
    // editor.
    [DETAILS]: ({ userId }: { userId: number }) => (userId === ANN.id ? ANN : BEN),
    ...answers,
  });
  // Done for every test, so the first two requests are those for the tree and the list.
  await page.dispatch(FetchOrganisations());
  const state = () => page.getState().get("userManagement");
  const user = () => state().get("selectedUser")?.toJS();
  const question = () => String(page.getState().get("ui").get("showPrompt")?.get("message") ?? "");
  // Names only; tests that care about the fields look into `requests`.
  const sent = () => page.requests.map(([name]) => name);
  return { ...page, question, sent, state, user };
}

test("the tree comes group by group, and whole before the first user; a branch is searched with what was typed", async () => {
  const search = `${SEARCH}31/practices/6`;
  const { dispatch, requests, sent, state, user } = await start({ [search]: { users: [], count: 0 } });
  expect(sent()).toEqual([STRUCTURE, SEARCH]);
  await dispatch(SelectUser(ANN));
  expect(user()).toMatchObject(ANN);
  await dispatch(SelectUser(BEN));
  // The first two requests belong to `start`. The whole tree is fetched once, before Ann's
  // details; for Ben `isFetchedAll` is already true.
  expect(sent().slice(2)).toEqual([STRUCTURE, DETAILS, DETAILS]);

  dispatch(UpdateSearchKeyword("bell"));
  // That of the practices.
  dispatch({ type: "UpdateSearchKeyword", set: "PracticeManagement", args: "granary" });
  await dispatch(SelectOrganisation(SURGERY.key));
  // "bell" and not "granary": an action of the same type from another set must leave this keyword
  // alone.
  expect(requests.at(-1)).toEqual([search, { keyword: "bell", offset: 0, max: 5 }]);
  expect(
    state()
      .get("selectedOrg")
      ?.path.map(({ title }) => title),
  ).toEqual(["Moor", "Practices", SURGERY.title]);
  // Choosing an organisation has emptied the editor.
  expect(user()).toBeUndefined();

  // Group 31 has its children already and "99" is nowhere in the tree, so neither leads to a
  // request.
  const asked = requests.length;
  await dispatch(FetchOrganisationsByCcgId({ ccgId: 31 }));
  await dispatch(SelectOrganisation("99"));
  expect(requests).toHaveLength(asked);
});

test("what is saved for one user never takes the place of the next one", async () => {
  // `answer` stays open until `give` is called, which leaves time to choose another user in
  // between.
  const { answer, give } = laterAnswer<{ user: OrganisationUserEntry }>();
  const { dispatch, user } = await start({ "post /api/admin/users/12/status": () => answer });
  await dispatch(SelectUser(ANN));
  const toggled = dispatch(ToggleAccount({ id: 12, enabled: false }));
  // Ann's change is still on its way here, and from now on her answer has no place in the editor.
  await dispatch(SelectUser(BEN));
  give({ user: { ...ANN, enabled: false } });
  // Only after this has the late answer been dealt with; checked earlier, Ben would be there in
  // any case.
  await toggled;
  expect(user()).toMatchObject(BEN);
});

test("an account that a colleague has disabled meanwhile is not enabled again by who disables it, too", async () => {
  // One record for each fetch: the first is what the screen shows, the second what a colleague has
  // made of it by the time of the press.
  const details = [ANN, { ...ANN, enabled: false }];
  const { dispatch, sent, user } = await start({ [DETAILS]: () => details.shift() });
  await dispatch(SelectUser(ANN));
  await dispatch(ToggleAccount({ id: 12, enabled: false }));
  expect(user()).toMatchObject({ enabled: false });
  // The account is as wanted already, so nothing is posted.
  expect(sent()).not.toContain("post /api/admin/users/12/status");
});

test.each([
  ["an account can't be disabled", "post /api/admin/users/12/status", ToggleAccount({ id: 12, enabled: false })],
  [
    "a right can't be taken away",
    "postJson /api/admin/admins/12/systemPermissions",
    GrantSystemPermission({ type: "system", permissions: [] }),
  ],
])("why %s is told in the server's words", async (_what, address, action) => {
  const message = "Nobody else can give rights in the system.";
  // A refusal that brings its own message, which has to appear word for word in place of a general
  // text.
  const { dispatch, getState, user } = await start({ [address]: failure(400, { message }) });
  await dispatch(SelectUser(ANN));
  await dispatch(action);
  expect(getState().getIn(["ui", "showErrorMessage"])).toBe(message);
  // Neither refused change may leave a trace: the account is still shown as enabled.
  expect(user()).toMatchObject({ enabled: true });
});

test("a second role waits for the answer to the first, of which its list is made", async () => {
  const { answer, give } = laterAnswer<{ user: OrganisationUserEntry }>();
  const address = "post /api/admin/users/12/roles/0/practices/6";
  const { dispatch, requests } = await start({ [address]: () => answer });
  await dispatch(SelectUser(ANN));
  // Not awaited, since its answer comes only with `give` below.
  const first = dispatch(UpdateRolesOfClinicalEntity({ key: "0/practices/6", roles: ["1"] }));
  // Can be awaited before `give`: while the first change runs, `changeUser` gives false at once
  // and sends nothing.
  await dispatch(UpdateRolesOfClinicalEntity({ key: "0/practices/6", roles: ["2"] }));
  give({ user: ANN });
  await first;
  // One request, with the first role alone. The second list was made without knowing the answer to
  // the first.
  expect(requests.filter(([name]) => name === address)).toEqual([[address, { roles: ["1"] }]]);
});

const practice = { id: 6, name: "Granary Road Surgery" };
/**
 * A practice that offers the roles 1 to 3, of which the user has those named: `clinical(1, 2)`
 * leaves out role 3.
 */
const clinical = (...ids: number[]) => ({
  practices: [{ ...practice, roles: [1, 2, 3].map((id) => ({ id, name: `Role ${id}` })) }],
  practiceRoles: ids.map((id) => ({ id })),
});
/**
 * Each name becomes a field that is true, such as `canReport: true`. The practice is added only to
 * rights that belong to one.
 */
const rights = (type: "practice" | "system", ...names: `can${string}`[]) => ({
  permissions: [
    { type, ...(type === "practice" && { practice }), ...Object.fromEntries(names.map((it) => [it, true])) },
  ],
});

/**
 * `was` is the record when the user is chosen, `is` the one fetched just before the change is
 * sent, and `sent` the request that must come of both.
 */
type Withdrawal = {
  what: string;
  was: Partial<OrganisationUserEntry>;
  is: Partial<OrganisationUserEntry>;
  give: DeferredAction<unknown>;
  sent: [address: string, fields: unknown];
};

// In the first case the screen shows roles 1 and 2, and choosing "1" takes 2 away. By now the
// server has 2 and 3. Without 2 only 3 is left, and 1 does not come back, because it was not given
// here but merely still on the screen. In the second case `canViewPracticeFiles` is newly given
// and joins `canWrite`, while the withdrawn `canReport` stays out.
test.each<Withdrawal>([
  {
    what: "a role",
    was: clinical(1, 2),
    is: clinical(2, 3),
    give: UpdateRolesOfClinicalEntity({ key: "0/practices/6", roles: ["1"] }),
    sent: ["post /api/admin/users/12/roles/0/practices/6", { roles: ["3"] }],
  },
  {
    what: "a right at an organisation",
    was: rights("practice", "canReport"),
    is: rights("practice", "canWrite"),
    give: AddToAdministrativeEntity({ key: "31/practices/6", roles: ["canReport", "canViewPracticeFiles"] }),
    sent: ["post /api/admin/users/12/admin/31/practices/6", { roles: ["canViewPracticeFiles", "canWrite"] }],
  },
  {
    what: "a right in the system",
    was: rights("system", "canDeleteCase", "canReportUsage"),
    is: rights("system", "canReportUsage"),
    give: GrantSystemPermission({ type: "system", permissions: ["DeleteCase", "ReportUsage", "ManageSystemUsers"] }),
    sent: [
      "postJson /api/admin/admins/12/systemPermissions",
      { type: "system", permissions: ["ReportUsage", "ManageSystemUsers"] },
    ],
  },
])("$what that a colleague has withdrawn stays withdrawn, and what they have given stays given", async (change) => {
  const details = [change.was, change.is].map((fields) => ({ ...ANN, ...fields }));
  const { dispatch, requests } = await start({
    // The last record is kept for all further fetches, however many follow the change.
    [DETAILS]: () => (details.length > 1 ? details.shift() : details[0]),
    [change.sent[0]]: { success: true, user: ANN },
  });
  await dispatch(SelectUser(ANN));
  await dispatch(change.give);
  // Compares the list in its order, too: what is newly given to a practice stands before
  // `canWrite`.
  expect(requests).toContainEqual(change.sent);
});

// The columns are the wording, the HTTP method, the change, and the practices before and after it.
test.each<[string, string, DeferredAction<unknown>, object[], object[]]>([
  ["taken from", "delete", RemoveFromClinicalEntity({ key: "0/practices/6" }), [practice], []],
  ["added to", "post", AddToClinicalEntity({ key: "0/practices/6" }), [], [practice]],
])(
  "whoever was %s a practice is shown so, also when the answer is lost",
  async (_how, method, change, before, after) => {
    // Plays the part of the server's store: each fetch of the details reads what it holds at that
    // moment.
    let practices = before;
    const { dispatch, alert, user } = await start({
      [DETAILS]: () => ({ ...ANN, practices }),
      // The change is made first and the answer fails afterwards, so only another fetch can tell
      // that it worked.
      [`${method} /api/admin/users/12/associations/0/practices/6`]: () => {
        practices = after;
        return failure();
      },
    });
    await dispatch(SelectUser(ANN));
    await dispatch(change);
    expect(user()?.practices).toEqual(after);
    // The fetched record shows what was wanted, so the lost answer is not worth an alert.
    expect(alert()).toBe("");
  },
);

test("what is being typed stays in its fields when the account changes by a press, and all others are as they are by now", async () => {
  // The answer differs from the screen in the username and the card, and its phone number is still
  // the empty one.
  const withCard = { ...ANN, username: "ann.bell@nhs.net", canSmartCardAuthentication: true, smartCardUuid: "555" };
  const { dispatch, user, state } = await start({ "post /api/admin/users/12/smartcard": { user: withCard } });
  await dispatch(SelectUser(ANN));
  dispatch(EditingUser());
  dispatch(UpdateUserField({ phoneNumber: "07700900999" }));
  await dispatch(ToggleSmartCardAuthentication({ id: 12, canSmartCardAuthentication: true }));
  // The username comes from the answer, the phone number from the typing. `changed` stays true, as
  // the number has not been saved yet.
  expect(user()).toMatchObject({ ...withCard, phoneNumber: "07700900999", changed: true });
  expect(state().get("editing")).toBe(true);
});

test("what is typed while the fields are being saved stays there to be saved next", async () => {
  const { answer, give } = laterAnswer<{ user: OrganisationUserEntry }>();
  // The address ends in a slash because a new user has no id.
  const { dispatch, user, state } = await start({ "post /api/admin/users/": () => answer });
  await dispatch(CreatingUser());
  dispatch(UpdateUserField({ username: "ann@nhs.net", firstName: "Ann", surname: "Be" }));
  const saved = dispatch(SaveUser());
  // `SaveUser` has already taken "Be" for its request, so this text differs from what was sent.
  dispatch(UpdateUserField({ surname: "Bell" }));
  give({ user: { ...ANN, firstName: "Ann", surname: "Be" } });
  await saved;
  // "Bell" is put back over the "Be" of the answer. The other fields equal what was sent and are
  // taken from the record, which also brings the id.
  expect(user()).toMatchObject({ id: ANN.id, firstName: "Ann", surname: "Bell", changed: true });
  expect(state().get("editing")).toBe(true);
});

test("a saved name leaves what a colleague has changed meanwhile, also what was on the screen before it", async () => {
  const saved = { ...ANN, firstName: "Ann", surname: "Bell", phoneNumber: "07700900111" };
  // The number changes while the name is typed; then it comes with another answer, under a number that is being typed.
  const details = [saved, saved, { ...saved, phoneNumber: "07700900222", smartCardUuid: "555" }];
  const save = "post /api/admin/users/12";
  const { dispatch, requests, question } = await start({
    // Records are used up one by one until the last, which stays; so the save meets the number
    // 07700900222.
    [DETAILS]: () => (details.length > 1 ? details.shift() : details[0]),
    "post /api/admin/users/12/smartcard": () => ({ user: details.at(-1) }),
    [save]: { user: ANN },
  });
  await dispatch(SelectUser(ANN));
  dispatch(EditingUser());
  // Now the number held at the first touch, 07700900111, is remembered beside the typed one.
  dispatch(UpdateUserField({ surname: "Bell-Hart", phoneNumber: "07700900333" }));
  // Brings 07700900222 into the record while 07700900333 stays in the field. If the remembered
  // number were replaced as well, the save would see no conflict.
  await dispatch(ToggleSmartCardAuthentication({ id: 12, canSmartCardAuthentication: true }));
  // Not awaited: it goes on only when the question is answered.
  const saving = dispatch(SaveUser());
  // The number was 07700900111, is typed as 07700900333 and is stored as 07700900222: both sides
  // have changed it, so somebody has to decide.
  await vi.waitFor(() => expect(question()).toMatch(/Theirs.*07700900222/));
  // The surname was changed on one side only and needs no question.
  expect(question()).not.toContain("Bell");
  // Nothing may be posted while the question is open.
  expect(requests.map(([name]) => name)).not.toContain(save);
  // The answer false takes their number, as the request below shows; the typed surname is sent all
  // the same.
  dispatch(UIActions.Actions.HidePrompt(false));
  await saving;
  expect(requests).toContainEqual([
    save,
    expect.objectContaining({ surname: "Bell-Hart", phoneNumber: "07700900222", smartCardUuid: "555" }),
  ]);
});

test("a new user whose answer was lost is there, once found with all that was typed", async () => {
  const created = { ...ANN, firstName: "Ann", surname: "Bell", phoneNumber: "07700900123" };
  let isConnected = false;
  // Gives a function, so `isConnected` is read at each request and not when the answers are set
  // up.
  const onceConnected = (answer: unknown) => () => (isConnected ? answer : failure());
  const { dispatch, alert, user } = await start({
    "post /api/admin/users/": onceConnected(failure(409)),
    [SEARCH]: onceConnected({ users: [ANN] }),
    [DETAILS]: created,
  });
  await dispatch(CreatingUser());
  // "Bel" is a slip that the stored "Bell" does not match. The number is typed with +44 but stored
  // with 0, which must count as the same.
  dispatch(
    UpdateUserField({ username: "ann@nhs.net", firstName: "Ann", surname: "Bel", phoneNumber: "+447700900123" }),
  );
  await dispatch(SaveUser());
  // Both the save and the search for its result have failed, so nobody can tell whether the user
  // exists.
  expect(alert()).toContain("this may have been done, or not");
  dispatch(UIActions.Actions.HideErrorModal());

  isConnected = true;
  // Now the server answers 409 and the user is found, but with another surname; so the record is
  // not taken for the one typed here.
  await dispatch(SaveUser());
  expect(alert()).toContain("already been used by another user");
  dispatch(UpdateUserField({ surname: "Bell" }));
  // The server refuses again, yet the record found now holds all that was typed, and the save
  // counts as made.
  await dispatch(SaveUser());
  expect(user()).toMatchObject({ ...created, changed: false });
});

test("what is refused since somebody else was quicker shows the user as they are by now", async () => {
  // The first record is for choosing the user, the second for the fetch that follows the refusal.
  const details = [ANN, { ...ANN, onboarded: true }];
  const { dispatch, user, alert } = await start({
    [DETAILS]: () => details.shift(),
    "post /api/admin/users/12/invitations": failure(400),
  });
  await dispatch(SelectUser(ANN));
  dispatch(EditingUser());
  dispatch(UpdateUserField({ phoneNumber: "07700900999" }));
  await dispatch(ResendUserInvitation({ id: 12 }));
  expect(alert()).toContain("please try again");
  // The record is the newer one, and the number typed before the refusal is still there, unsaved.
  expect(user()).toMatchObject({ onboarded: true, phoneNumber: "07700900999", changed: true });
});

// The first two cases end in `SaveUser` before anything is posted, the second because of the space
// in the number. The third reaches the server, which answers 409; Ann is found by her username,
// but without the typed number.
test.each([
  { typed: { username: "ann@elsewhere.test" }, told: "does not belong to one of the supported NHS mail domain" },
  { typed: { phoneNumber: "+447700 900123" }, told: "The phone number is invalid" },
  { typed: { phoneNumber: "+447700900123" }, told: "has already been used by another user" },
])("a save that is refused says why, and what was typed stays: $told", async ({ typed, told }) => {
  const { dispatch, alert, user, state } = await start({ "post /api/admin/users/": failure(409) });
  await dispatch(CreatingUser());
  // `typed` comes last, so the first case replaces the valid username.
  dispatch(UpdateUserField({ username: "ann@nhs.net", ...typed }));
  await dispatch(SaveUser());
  expect(alert()).toContain(told);
  expect(user()).toMatchObject({ ...typed, changed: true });
  expect(state().get("editing")).toBe(true);
  // A new user has no stored record to go back to, so cancelling empties the editor.
  dispatch(CancelEditingUser());
  expect(user()).toBeUndefined();
});

// The slash in "c/1" shows that the id is encoded within the link. In the second case the request
// itself goes through, and `success: false` makes it a refusal; the error must appear escaped.
test.each([
  {
    answer: { success: true, pin: "4711", twilioCallId: "c/1" },
    told: ["4711", 'frameUrl=%2Fconsole%2Fvoice%2Fcalls%2Flogs%2Fc%2F1"'],
  },
  { answer: { success: false, error: "<b>No line</b>" }, told: ["initiating a test call", "&lt;b&gt;No line"] },
])("a test call tells its PIN and its log, or what went wrong: $answer.success", async ({ answer, told }) => {
  // The plus sign of the number is encoded as %2B in the path.
  const { dispatch, message } = await start({ "post /api/admin/users/testcall/%2B447700900123": answer });
  await dispatch(MakeTestCall({ phoneNumber: "+447700900123" }));
  for (const text of told) expect(message()).toContain(text);
});
