import { expect, test, vi } from "vitest";
import { failure, laterAnswer } from "../../common/actions/fixture";
import { http } from "../../common/utils/server/http";
import { startAdministrator } from "../../vornalixAdmin/fixture";
import { PracticeManagementActions } from "./PracticeManagementActions";

const { Save, SearchList, SelectItem, UpdateField, UpdateSearchKeyword, UploadPracticeLogo } =
  PracticeManagementActions.Actions;

const LIST = "get /api/admin/practices";
const SAVE = "post /api/admin/practices/6/update";
const GRANARY = { id: 6, name: "Granary Road Surgery" };
const ABBEY = { id: 7, name: "Abbey Lane Surgery" };

function start(answers: Record<string, unknown> = {}) {
  const page = startAdministrator({ [LIST]: { items: [GRANARY, ABBEY], count: 20 }, ...answers });
  return { ...page, practices: () => page.getState().get("practiceManagement") };
}

test("a saved practice is shown, and the list from its first page under the same keyword", async () => {
  const saved = { ...GRANARY, name: "Granary Surgery" };
  const { dispatch, practices, requests } = start({ [SAVE]: saved });
  dispatch(UpdateSearchKeyword("surgery"));
  await dispatch(SearchList({ offset: 2 }));
  dispatch(SelectItem(GRANARY));
  expect(practices().get("searchOffset")).toBe(2);
  expect(await dispatch(Save({ id: 6, name: "Granary Surgery" }))).toBe(true);
  expect(requests.map(([, fields]) => fields)).toEqual([
    { keyword: "surgery", offset: 16, max: 8 },
    { id: 6, name: "Granary Surgery" },
    { keyword: "surgery", offset: 0, max: 8 },
  ]);
  expect(practices().get("searchOffset")).toBe(0);
});

test("a practice that was selected before a save had its answer stays selected", async () => {
  const { answer, give } = laterAnswer();
  const { dispatch, practices } = start({ [SAVE]: () => answer });
  dispatch(SelectItem(GRANARY));
  const saving = dispatch(Save({ id: 6 }));
  dispatch(SelectItem(ABBEY));
  give({ ...GRANARY, name: "Granary Surgery" });
  expect(await saving).toBe(true);
  expect(practices().get("selectedItem")?.get("name")).toBe(ABBEY.name);
});

test("what others have saved since the practice was opened is shown before it is saved over", async () => {
  const stored = { ...GRANARY, locality: "Riverside", version: 2 };
  const { dispatch, practices, alert } = start({ [SAVE]: failure(412, stored) });
  dispatch(SelectItem({ ...GRANARY, version: 1 }));
  for (const version of [1, 2]) {
    expect(await dispatch(Save({ id: 6 }))).toBe(false);
    expect(vi.mocked(http.post).mock.lastCall?.[2]).toEqual({ headers: { "If-Match": `"${version}"` } });
    expect(practices().get("selectedItem")?.toJS()).toEqual(stored);
  }
  expect(alert()).toContain("Somebody else has saved changes meanwhile.");
});

test("what others have changed comes with the list", async () => {
  const { dispatch, practices } = start();
  dispatch(SelectItem({ ...GRANARY, name: "As it was" }));
  await dispatch(SearchList());
  expect(practices().get("selectedItem")?.get("name")).toBe(GRANARY.name);
  dispatch({ type: "UpdateField", set: "hospitalManagement", args: { name: "A hospital" } });
  expect(practices().get("selectedItem")?.get("name")).toBe(GRANARY.name);
  dispatch(UpdateField({ name: "Typed" }));
  expect(practices().get("selectedItem")?.toJS()).toMatchObject({ name: "Typed", changed: true });
});

test.each([
  { name: "Save", status: 409, told: "Save error." },
  { name: "Save", status: 500, told: "Unable to complete your request, please try again" },
  { name: "logo", status: 415, told: "The type of the file uploaded was not accepted.[ERROR CODE: 415]" },
])("a refusal is told: $name, $status", async ({ name, status, told }) => {
  const refused = failure(status);
  const { dispatch, alert, getState } = start({ [SAVE]: refused, "upload /api/admin/practices/6/logos": refused });
  dispatch(SelectItem(GRANARY));
  if (name === "Save") expect(await dispatch(Save({ id: 6 }))).toBe(false);
  else await dispatch(UploadPracticeLogo({ practiceId: 6, picture: new File([], "logo.txt") }));
  expect(alert()).toBe(told);
  expect(getState().get("ui").get("busy")).toBeFalsy();
});
