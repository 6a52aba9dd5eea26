/*
 * Runs the practice actions against an administrator's page whose server answers from a table, and
 * checks the requests sent, the state left behind and what the user is told. Most of the cases
 * concern saving: what is merged, asked or kept when the server's version differs from the one
 * that was edited. Where a prompt is expected, a test lets the save run, waits for the prompt,
 * answers it through HidePrompt and only then awaits the save.
 */
import { expect, test, vi } from "vitest";
import { failure, laterAnswer } from "../../common/actions/fixture";
import { UIActions } from "../../common/actions/UIActions";
import type { AdministeredPractice } from "../../common/records/practices/PracticeRecord";
import { http } from "../../common/utils/server/http";
import { persist } from "../../common/utils/store/persistent";
import { startAdministrator } from "../../vornalixAdmin/fixture";
import { getEditingDataBySelectedItem, practiceBody } from "../utils/practiceForm";
import { PracticeManagementActions } from "./PracticeManagementActions";

const { Save, SearchList, SelectItem, UpdateField, UpdateSearchKeyword, UploadPracticeLogo } =
  PracticeManagementActions.Actions;

/**
 * These keys name a request by method and address; the fixture finds its answer by them, and the
 * tests filter the recorded requests by them.
 */
const LIST = "get /api/admin/practices";
const SAVE = "post /api/admin/practices/6/update";
const GRANARY = { id: 6, name: "Granary Road Surgery" };
const ABBEY = { id: 7, name: "Abbey Lane Surgery" };

/**
 * Answers given by a test come after the usual list and can replace it. `practices` is a function
 * because the state is replaced with each change and has to be read anew.
 */
function start(answers: Record<string, unknown> = {}) {
  const page = startAdministrator({ [LIST]: { items: [GRANARY, ABBEY], count: 20 }, ...answers });
  return { ...page, practices: () => page.getState().get("practiceManagement") };
}

test("a saved practice is shown, and the list from its first page under the same keyword", async () => {
  const saved = { ...GRANARY, name: "Granary Surgery" };
  const { dispatch, practices, requests } = start({ [SAVE]: saved });
  dispatch(UpdateSearchKeyword("surgery"));
  // Pages count from 0 and hold 8 entries, so page 2 is asked for as offset 2 × 8 = 16.
  await dispatch(SearchList({ offset: 2 }));
  dispatch(SelectItem(GRANARY));
  expect(practices().get("searchOffset")).toBe(2);
  expect(await dispatch(Save({ id: 6, name: "Granary Surgery" }))).toBe(true);
  // The third request is the refresh that the save sets off: the keyword stays, and the offset
  // goes back to 0.
  expect(requests.map(([, fields]) => fields)).toEqual([
    { keyword: "surgery", offset: 16, max: 8 },
    { id: 6, name: "Granary Surgery" },
    { keyword: "surgery", offset: 0, max: 8 },
  ]);
  expect(practices().get("searchOffset")).toBe(0);
});

test("a practice that was selected before a save had its answer stays selected", async () => {
  // Holds the save's answer back until `give` is called, so that another practice can be selected
  // in between.
  const { answer, give } = laterAnswer();
  const { dispatch, practices } = start({ [SAVE]: () => answer });
  dispatch(SelectItem(GRANARY));
  const saving = dispatch(Save({ id: 6 }));
  dispatch(SelectItem(ABBEY));
  give({ ...GRANARY, name: "Granary Surgery" });
  expect(await saving).toBe(true);
  expect(practices().get("selectedItem")?.get("name")).toBe(ABBEY.name);
});

test.each([
  ["keeps theirs", false, "Riverside"],
  ["saves one's own", true, "Hillside"],
  ["goes back", null, undefined],
])("whoever saves over a newer version sees both, and %s", async (_, choice, locality) => {
  // Since version 1 was opened, a colleague has filled in both the locality and the email.
  const stored = { ...GRANARY, locality: "Riverside", contactEmail: "new@nhs.net", version: 2 };
  // Each save takes the next answer: first the 412 with the stored practice, then success.
  const answers: unknown[] = [failure(412, stored), { ...stored, version: 3 }];
  const { dispatch, getState, requests } = start({ [SAVE]: () => answers.shift() });
  dispatch(SelectItem({ ...GRANARY, version: 1 }));
  const typed = { id: 6, locality: "Hillside", contactEmail: "" };
  // The locality was typed over, from "" to "Hillside", so both sides changed it and the user is
  // asked. The email is "" both before and after, so it wasn't edited and the colleague's address
  // has to survive.
  const saving = dispatch(Save({ ...typed, stored: { id: 6, locality: "", contactEmail: "" } }));
  await vi.waitFor(() => expect(getState().getIn(["ui", "showPrompt"])).toBeTruthy());
  expect(String(getState().getIn(["ui", "showPrompt", "message"]))).toMatch(/Locality.*Riverside.*Hillside/);
  dispatch(UIActions.Actions.HidePrompt(choice));
  // Going back, with null, ends the save as not done; either real choice completes it.
  expect(await saving).toBe(choice !== null);
  const versions = vi.mocked(http.post).mock.calls.map(([, , since]) => since?.headers?.["If-Match"]);
  // The repeated save names version 2, the one that the user has now seen. After going back there
  // is no second request.
  expect(versions).toEqual(locality ? ['"1"', '"2"'] : ['"1"']);
  const sent = requests.filter(([name]) => name === SAVE).map(([, body]) => body);
  expect(sent.slice(1)).toEqual(locality ? [{ id: 6, locality, contactEmail: "new@nhs.net" }] : []);
});

test("what a colleague has changed under one's typing is not saved over unseen, though the list has brought it", async () => {
  const { dispatch, getState, requests } = start({ [SAVE]: GRANARY });
  // The list has already brought version 2 into the selected item, while `stored` still holds the
  // "" that the form was opened with. The server would therefore find no conflict of versions, and
  // the difference has to be noticed on the page.
  dispatch(SelectItem({ ...GRANARY, locality: "Riverside", version: 2 }));
  const saving = dispatch(Save({ id: 6, locality: "Hillside", stored: { id: 6, locality: "" } }));
  await vi.waitFor(() => expect(getState().getIn(["ui", "showPrompt"])).toBeTruthy());
  // The question comes before anything is sent.
  expect(requests).toEqual([]);
  dispatch(UIActions.Actions.HidePrompt(true));
  expect(await saving).toBe(true);
});

test.each<[what: string, change: Partial<AdministeredPractice>, asked?: RegExp]>([
  ["another field", { locality: "Riverside" }],
  ["the same system", { systemConfig: { type: "EMIS", username: "theirs" } }, /GP system.*Changed.*Deleted/],
])("a practice is left without a GP system, though a colleague has changed %s meanwhile", async (_, change, asked) => {
  // The system is set in the opened version and is what the user then removes. With only the
  // locality changed by the colleague, no prompt may appear; with another username in the same
  // system, both sides differ and it must.
  const opened: AdministeredPractice = { ...GRANARY, systemConfig: { type: "EMIS", username: "granary" }, version: 1 };
  const answers: unknown[] = [failure(412, { ...opened, ...change, version: 2 }), GRANARY];
  const { dispatch, getState, requests } = start({ [SAVE]: () => answers.shift() });
  dispatch(SelectItem(opened));
  // Built by the same functions as the form's body, so that fields compare as equal unless the
  // test changes them.
  const stored = practiceBody(getEditingDataBySelectedItem(persist(opened)));
  const saving = dispatch(Save({ ...stored, systemConfig: null, stored }));
  if (asked) {
    await vi.waitFor(() => expect(String(getState().getIn(["ui", "showPrompt", "message"]))).toMatch(asked));
    dispatch(UIActions.Actions.HidePrompt(true));
  }
  expect(await saving).toBe(true);
  const sent = requests.filter(([name]) => name === SAVE).map(([, body]) => body);
  // The colleague's locality is taken over, and the removal of the system is kept.
  expect(sent[1]).toMatchObject({ locality: change.locality ?? "", systemConfig: undefined });
});

test("a second save after a lost answer meets its own first one, and is done", async () => {
  // The first save fails without a usable answer, though the server did store it: the 412 that
  // follows already carries "Hillside". As this equals what was typed, there is nothing to ask,
  // and the third answer completes the second save.
  const answers: unknown[] = [failure(), failure(412, { ...GRANARY, locality: "Hillside", version: 2 }), GRANARY];
  const { dispatch } = start({ [SAVE]: () => answers.shift() });
  dispatch(SelectItem({ ...GRANARY, version: 1 }));
  const save = () => dispatch(Save({ id: 6, locality: "Hillside", stored: { id: 6, locality: "" } }));
  // The awaits in the array run in turn, so the second save starts after the first has failed.
  expect([await save(), await save()]).toEqual([false, true]);
});

test("what others have changed comes with the list", async () => {
  const { dispatch, practices } = start();
  // Selected with an outdated name, so that a match afterwards proves that the list has replaced
  // it.
  dispatch(SelectItem({ ...GRANARY, name: "As it was" }));
  await dispatch(SearchList());
  expect(practices().get("selectedItem")?.get("name")).toBe(GRANARY.name);
  // The same action name from another set must leave this practice alone.
  dispatch({ type: "UpdateField", set: "hospitalManagement", args: { name: "A hospital" } });
  expect(practices().get("selectedItem")?.get("name")).toBe(GRANARY.name);
  dispatch(UpdateField({ name: "Typed" }));
  expect(practices().get("selectedItem")?.toJS()).toMatchObject({ name: "Typed", changed: true });
});

const PASSWORD = "Please type the API password again.";

// The server's own message is shown for 400 only, though the other refusals carry it too; a logo
// of a type that isn't accepted has its own text.
test.each([
  { name: "Save", status: 400, told: PASSWORD },
  { name: "Save", status: 409, told: "Save error." },
  { name: "Save", status: 500, told: "Unable to complete your request, please try again" },
  { name: "logo", status: 415, told: "The type of the file uploaded was not accepted.[ERROR CODE: 415]" },
])("a refusal is told: $name, $status", async ({ name, status, told }) => {
  const refused = failure(status, { message: PASSWORD });
  const { dispatch, alert, getState } = start({ [SAVE]: refused, "upload /api/admin/practices/6/logos": refused });
  dispatch(SelectItem(GRANARY));
  if (name === "Save") expect(await dispatch(Save({ id: 6 }))).toBe(false);
  else await dispatch(UploadPracticeLogo({ practiceId: 6, picture: new File([], "logo.txt") }));
  expect(alert()).toBe(told);
  // A refusal must also end the busy state, or the page would stay blocked.
  expect(getState().get("ui").get("busy")).toBeFalsy();
});
