/*
 * Checks what a service's manager can do with its people: which requests go out, what the state
 * holds afterwards and which alert is shown. Each test gives `start` the server's answers, keyed
 * by method and address, then dispatches actions and reads the results through the helpers that
 * `start` returns. Several tests let the state and the server's record differ on purpose, to show
 * which of the two an action goes by.
 */
import { expect, test, vi } from "vitest";
import { failure, laterAnswer } from "../../../common/actions/fixture";
import { ADDRESS, CARDIOLOGY, MANAGER, startManager } from "../fixture";
import { ServiceActions } from ".";

const { AddServiceRole, CreateServiceUser, CreatingServiceUser, UpdateCreatingServiceUserFields } =
  ServiceActions.Actions;
const { CancelInvitingAdmin, InvitingAdmin, SearchForUsers, UpdateServiceUserReportingRights } = ServiceActions.Actions;

const CONSULTANT = { id: 51, name: "Consultant" };
/**
 * The order of the roles matters: the test of a new account expects 51, the first of them, without
 * having chosen one.
 */
const RECORD = { department: { ...CARDIOLOGY, canRead: true, roles: [CONSULTANT, { id: 52, name: "Registrar" }] } };

/** The page has its service. */
function start(answers: Record<string, unknown>) {
  // The test's own answers are spread last, so one for `get ${ADDRESS}` replaces RECORD. That is
  // how the server can tell something else than the page was opened with.
  const page = startManager({ [`get ${ADDRESS}`]: RECORD, ...answers });
  page.dispatch({ type: "SetCurrentView", args: "users" });
  // The service is put into the state without a request. So `requests` begins with what the tested
  // action asks for, and `requests[0]` can be checked directly.
  page.dispatch(ServiceActions.Actions.FetchedService(RECORD));
  const people = () => page.getState().get("service");
  // Reads are left out, so a fetch that follows a change doesn't get into the expected list of
  // writes.
  const sent = () => page.requests.filter(([name]) => !name.startsWith("get "));
  return { ...page, people, sent };
}

test.each([
  [409, "There is already a user registered with the given e-mail address."],
  [500, "There was an error creating a new account. Please try again later."],
])("an account that is refused with %i keeps what was typed", async (status, text) => {
  const { dispatch, people, alert } = start({ [`post ${ADDRESS}/users`]: failure(status) });
  dispatch(CreatingServiceUser());
  dispatch(UpdateCreatingServiceUserFields({ surname: "Zöller" }));
  await dispatch(CreateServiceUser());
  expect(alert()).toBe(text);
  // The draft would be null if CancelCreatingServiceUser had been dispatched in spite of the
  // refusal.
  expect(people().get("newSpecialist")?.get("surname")).toBe("Zöller");
});

test("a new account goes out with the first role, and a password that nobody knows", async () => {
  const { dispatch, people, sent } = start({ [`post ${ADDRESS}/users`]: { success: true } });
  // It takes two accounts to show that the password isn't a fixed one: each alone would match the
  // pattern.
  for (const email of ["a@nhs.test", "b@nhs.test"]) {
    dispatch(CreatingServiceUser({ specialist: true }));
    dispatch(UpdateCreatingServiceUserFields({ email }));
    await dispatch(CreateServiceUser());
  }
  const [first, second] = sent().map(([, fields]) => fields as Record<string, unknown>);
  // Hospital and department are missing here because they go into the address. Fields that nobody
  // has touched are sent with their initial values, such as the text "false" for `administrative`.
  // The password has 32 hexadecimal digits, two for each of 16 bytes.
  expect(first).toEqual({
    firstName: "",
    surname: "",
    email: "a@nhs.test",
    introduction: "",
    specialist: true,
    administrative: "false",
    reporting: false,
    pid: false,
    invitation: true,
    roles: [51],
    password: expect.stringMatching(/^[\da-f]{32}$/),
  });
  expect(second?.password).not.toBe(first?.password);
  expect(people().get("newSpecialist")).toBeNull();
});

// Number 12 is somebody else, so the service alone is fetched again. When managers change their
// own rights, the signed-in user has to be fetched as well.
test.each([
  { id: 12, asked: [ADDRESS] },
  { id: MANAGER.user.id, asked: [ADDRESS, "/user/current"] },
])("after a change of the rights of $id, $asked are asked for", async ({ id, asked }) => {
  const { dispatch, requests } = start({
    [`post ${ADDRESS}/users/${id}/reporting`]: { success: true },
    "get /user/current": MANAGER,
  });
  await dispatch(UpdateServiceUserReportingRights({ id, hospitalId: 4, departmentId: 31, reporting: false }));
  // The ids are used up in the address, so the body carries nothing but the right itself.
  expect(requests[0]).toEqual([`post ${ADDRESS}/users/${id}/reporting`, { reporting: false }]);
  expect(requests.slice(1).map(([name]) => name)).toEqual(asked.map((address) => `get ${address}`));
});

test("what another manager has changed meanwhile is seen after the refusal that comes of it", async () => {
  const { dispatch, alert, people } = start({
    [`get ${ADDRESS}`]: { department: { ...RECORD.department, specialists: [] } },
    [`post ${ADDRESS}/users/12/reporting`]: failure(404),
  });
  // The page still lists specialist 12, while the server's record has no specialists any more and
  // answers the change with 404.
  const specialists = [{ id: 12, username: "ann@nhs.test", fullname: "Ann Bell" }];
  dispatch(ServiceActions.Actions.FetchedService({ department: { ...RECORD.department, specialists } }));
  await dispatch(UpdateServiceUserReportingRights({ id: 12, hospitalId: 4, departmentId: 31, reporting: true }));
  expect(alert()).toBe("Unable to complete your request, please try again");
  // An empty list proves that the service was fetched again after the refusal, not just after a
  // success.
  expect(people().get("selected")?.get("specialists")?.size).toBe(0);
});

test.each([
  ["has the right", true, ""],
  ["doesn't have the right", false, "Unable to complete your request, please try again"],
])("without an answer to a change of rights, the page looks: the specialist %s", async (_what, canReport, text) => {
  // The record that the server tells after the lost answer decides. If `canReport` is already true
  // in it, the change has arrived and no alert is due; if it is false, the change counts as
  // failed.
  const specialists = [{ id: 12, username: "ann@nhs.test", fullname: "Ann Bell", canReport }];
  const { dispatch, alert, people } = start({
    [`get ${ADDRESS}`]: { department: { ...RECORD.department, specialists } },
    [`post ${ADDRESS}/users/12/reporting`]: failure(),
  });
  await dispatch(UpdateServiceUserReportingRights({ id: 12, hospitalId: 4, departmentId: 31, reporting: true }));
  expect(alert()).toBe(text);
  expect(people().getIn(["selected", "specialists", 0, "canReport"])).toBe(canReport);
});

test.each([
  ["has left the service", [], ""],
  ["is still there", [{ id: 12, username: "ann@nhs.test", fullname: "Ann Bell" }], "Unable to complete your request"],
])("without an answer to a removal, the page looks: the specialist %s", async (_what, specialists, text) => {
  const { dispatch, alert } = start({
    [`get ${ADDRESS}`]: { department: { ...RECORD.department, specialists } },
    [`delete ${ADDRESS}/specialists/12`]: failure(),
  });
  const leaving = { hospitalId: 4, departmentId: 31, doctorId: 12 };
  await dispatch(ServiceActions.Actions.UnlinkSpecialistFromService(leaving));
  // For an empty text the end has to be `undefined`, which compares the whole alert. With
  // `slice(0, 0)` the result would be "" whatever the alert said, and the first case could not
  // fail.
  expect(alert().slice(0, text.length || undefined)).toBe(text);
});

test("a role that another manager has given meanwhile stays with its specialist", async () => {
  const specialist = (...roles: (typeof CONSULTANT)[]) => ({
    department: {
      ...RECORD.department,
      specialists: [{ id: 12, username: "ann@nhs.test", fullname: "Ann Bell", roles }],
    },
  });
  const [consultant, registrar, nurse] = [CONSULTANT, { id: 52, name: "Registrar" }, { id: 53, name: "Nurse" }];
  const address = `post ${ADDRESS}/specialists/12/roles`;
  const { dispatch, sent } = start({
    [`get ${ADDRESS}`]: specialist(consultant, nurse),
    [address]: specialist(registrar, nurse),
  });
  // The page knows role 51 alone, while the server already has 51 and 53.
  dispatch(ServiceActions.Actions.FetchedService(specialist(consultant)));
  await dispatch(ServiceActions.Actions.UpdateSpecialistRoles({ doctorId: 12, roles: [52] }));
  // The manager's edit is the difference between 51 and 52: one role goes, one comes. Applied to
  // the server's 51 and 53 this gives 52 and 53. Sending the wanted list as it is would have taken
  // 53 away.
  expect(sent()).toEqual([[address, { roles: [52, 53] }]]);
});

test("a role is added by its name without blanks, and none without a name", async () => {
  const { dispatch, sent } = start({ [`post ${ADDRESS}/roles`]: RECORD });
  expect(await dispatch(AddServiceRole("  "))).toBe(false);
  expect(await dispatch(AddServiceRole(" Nurse "))).toBe(true);
  // One single request for both calls: the blank name has sent nothing.
  expect(sent()).toEqual([[`post ${ADDRESS}/roles`, { name: "Nurse", callAssignmentOrder: 0, callDescription: "" }]]);
});

test("people who are found after the dialog was closed open nothing", async () => {
  const { answer, give } = laterAnswer();
  const { dispatch, people } = start({ "get /api/admin/personnel/public": () => answer });
  dispatch(InvitingAdmin());
  // Not awaited here, since the search can't end before `give` is called below.
  const search = dispatch(SearchForUsers({ keyword: "ann" }));
  // The dialog must not be closed before the search is under way, or the test would not show what
  // happens to a late answer.
  await vi.waitFor(() => expect(people().get("searchingUsers")?.get("loading")).toBe(true));
  dispatch(CancelInvitingAdmin());
  give({ items: [{ id: 7, fullname: "Ann Bell" }] });
  await search;
  // Null is what closing has left. A result that was stored all the same would have put an object
  // here.
  expect(people().get("searchingUsers")).toBeNull();
});
