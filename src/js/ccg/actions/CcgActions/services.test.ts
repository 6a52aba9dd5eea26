/*
 * Exercises the handlers for a group's services, and those for its practices, against canned
 * answers of the server. Most tests run the same action with a good and a bad answer and compare
 * what was sent, stored and told to the user. Messages go to a replaced notify, which the tests
 * share.
 */
import { expect, test, vi } from "vitest";
import { failure } from "../../../common/actions/fixture";
import { ADDRESS, NORTHMOOR, startCcg } from "../fixture";
import { CcgActions } from ".";

const { Actions } = CcgActions;
/**
 * vi.mock is moved above the imports, so the function that its factory returns must be hoisted as
 * well.
 */
const notify = vi.hoisted(() => vi.fn());
vi.mock("../../../common/actions/notify", () => ({ notify }));

/**
 * The order of the keys matters, as the first test compares it with the order of the requests.
 */
const FIGURES = { [`post ${ADDRESS}/cases/statistics`]: {}, [`post ${ADDRESS}/referrer/statistics`]: {} };
const MODE = `postJson ${ADDRESS}/hospitals/2/departments/5`;

// The second answer is no group but a reason, so no group gets stored and the reason appears in
// the alert.
test.each([
  ["changes", NORTHMOOR, "Northmoor ICB", ""],
  ["stays as it was for a reason", { success: true, errors: "In <use>" }, undefined, "In <use>"],
])("a service %s, and the figures follow", async (_what, answer, name, told) => {
  const { dispatch, ccg, alert, requests } = startCcg({ ...FIGURES, [MODE]: answer });
  await dispatch(Actions.SwitchServiceMode({ hospitalId: 2, departmentId: 5, status: "off" }));
  expect(requests[0]).toEqual([MODE, { status: "off" }]);
  expect(ccg().get("selected")?.get("name")).toBe(name);
  expect(alert()).toBe(told);
  // The figures are requested after the switch in both cases, even when the service stayed as it
  // was.
  await vi.waitFor(() => expect(requests.map(([asked]) => asked)).toEqual([MODE, ...Object.keys(FIGURES)]));
});

test("an import tells its caller once, and only of success", async () => {
  const IMPORT = `upload ${ADDRESS}/hospitals/5/importService`;
  const file = new File([], "service.json");
  const progressCallback = vi.fn();
  let answer: unknown = failure(400);
  const { dispatch, alert, requests } = startCcg({ [IMPORT]: () => answer });
  await dispatch(Actions.ImportCcgServiceSettings({ hospitalId: 5, file, progressCallback }));
  expect(alert()).toBe("Import error, please use a valid import file.");
  expect(progressCallback).not.toHaveBeenCalled();

  // An empty body is a success too, because the handler looks for undefined and not for a falsy
  // answer.
  answer = "";
  await dispatch(Actions.ImportCcgServiceSettings({ hospitalId: 5, file, progressCallback }));
  expect(requests.at(-1)).toEqual([IMPORT, { ccgId: 1, departmentId: 5, file }]);
  // One call without arguments, although the import was tried twice.
  expect(progressCallback.mock.calls).toEqual([[]]);
});

// The empty object stands for an answer that does not say whether it worked, which must not pass
// for a confirmation.
test.each([{ success: true }, { success: false }, {}])(
  "the group's services count as saved after %j",
  async (answer) => {
    // Calls from earlier tests and rows would otherwise be counted here.
    notify.mockClear();
    const { dispatch, ccg } = startCcg({ [`postJson ${ADDRESS}/departments`]: answer });
    await dispatch(Actions.SaveConfigureCcgService({ id: 1, departmentIds: [5] }));
    expect(notify.mock.calls).toEqual(answer.success ? [["success", "Your changes have been saved."]] : []);
    // The group is in the store just when the save was confirmed, since nothing but the fetch that
    // follows a success puts it there.
    expect(Boolean(ccg().get("selected"))).toBe(Boolean(answer.success));
  },
);

test("an ODS code in use leaves the practice in its editor", async () => {
  const SAVE = `post ${ADDRESS}/practices/6`;
  let answer: unknown = failure(409);
  const { dispatch, ccg, alert, requests } = startCcg({ [SAVE]: () => answer });
  await dispatch(Actions.FetchedCcg(NORTHMOOR));
  await dispatch(Actions.EditingPractice({ id: 6, name: "Granary Road", odsCode: "N81906" }));
  await dispatch(Actions.UpdatePracticeFields({ odsCode: "N81907" }));
  await dispatch(Actions.SavePractice());
  // The request carries the untouched name together with the changed code, so the update was
  // merged into the draft.
  expect(requests.at(-1)).toEqual([SAVE, expect.objectContaining({ name: "Granary Road", odsCode: "N81907" })]);
  expect(alert()).toBe("The ODS code is already registered with another practice.");
  // The rejected code is still in the draft, ready to be corrected.
  expect(ccg().get("editingPractice")?.get("odsCode")).toBe("N81907");

  answer = NORTHMOOR;
  await dispatch(Actions.SavePractice());
  expect(ccg().get("editingPractice")).toBeNull();
});

test.each([
  [{ success: true }, ["/practices?id=6"], ""],
  [{ success: false }, [], "Your CCG permissions do not allow you to view this page. "],
])("a practice's own page is opened or offered to those whom the server lets in: %j", async (answer, opened, told) => {
  notify.mockClear();
  const { dispatch, alert } = startCcg({ [`post ${ADDRESS}/practices/6/goPractice`]: answer });
  // Returning null is what a browser does when it blocks a new window, so the handler has to fall
  // back on the offered link.
  const open = vi.fn(() => null);
  Object.assign(window, { open });
  await dispatch(Actions.GoPractice(6));
  expect(open.mock.calls.map(([address]: unknown[]) => address)).toEqual(opened);
  // One attempt to open leads to one offered link, and a refusal by the server leads to neither.
  expect(notify, "a link where the window is refused").toHaveBeenCalledTimes(opened.length);
  expect(alert()).toBe(told);
});
