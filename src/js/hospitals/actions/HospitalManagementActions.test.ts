/*
 * Runs the hospital actions against a store with scripted server answers, and follows what reaches
 * the state, the requests and the prompt. The cases cover a failed search, the reload after a
 * save, and a save that collides with a colleague's.
 */
import { expect, test, vi } from "vitest";
import { failure } from "../../common/actions/fixture";
import { startAdministrator } from "../../vornalixAdmin/fixture";
import { HospitalManagementActions } from "./HospitalManagementActions";

const { SaveHospital, SearchHospitalList, SelectHospitalItem, UpdateHospitalSearchKeyword } =
  HospitalManagementActions.Actions;

const INFIRMARY = { id: 2, name: "Infirmary", parentCcg: 2 };
const CCGS = [{ id: 2, name: "Eastvale ICB" }];

test("a selected hospital keeps its group's name when a search fails", async () => {
  // Taken one by one: the first search succeeds, the second meets the failure.
  const answers: unknown[] = [{ items: [INFIRMARY], count: 1, ccgs: CCGS }, failure(500)];
  const { dispatch, getState } = startAdministrator({ "get /api/admin/hospitals": () => answers.shift() });
  await dispatch(SearchHospitalList());
  dispatch(UpdateHospitalSearchKeyword("lake"));
  await dispatch(SearchHospitalList());
  // The failed search brings no groups, so these are still the ones from the first answer.
  expect(getState().get("hospitalManagement").toObject()).toMatchObject({ searchKeyword: "lake", ccgs: CCGS });
});

test("hospitals come with the groups that they can belong to, and again after one was saved", async () => {
  const saved = { ...INFIRMARY, external: true };
  // The list answers with the old record until the save has been requested, then with the saved
  // one, as a server would.
  const { dispatch, getState, requests } = startAdministrator({
    "get /api/admin/hospitals": () => ({ items: [requests.length > 1 ? saved : INFIRMARY], count: 1, ccgs: CCGS }),
    "post /api/admin/hospitals/2/update": saved,
  });
  const hospitals = () => getState().get("hospitalManagement");
  await dispatch(SearchHospitalList());
  expect(hospitals().get("ccgs")).toEqual(CCGS);
  dispatch(SelectHospitalItem(INFIRMARY));
  expect(await dispatch(SaveHospital(saved))).toBe(true);
  expect(hospitals().get("selectedItem")?.get("external")).toBe(true);
  // The keyword, offset and page size come from the initial state, the two flags from the fixed
  // query. The same list is expected before and after the save, which shows that saving searches
  // again by itself.
  const list = { keyword: "", offset: 0, max: 8, ifSimplestInfo: true, includeSimpleServices: true };
  expect(requests.map(([, fields]) => fields)).toEqual([list, saved, list]);
});

test("whoever moves a hospital that a colleague has moved, too, reads the names of both groups", async () => {
  const ccgs = [...CCGS, { id: 3, name: "Northmoor ICB" }];
  const { dispatch, getState } = startAdministrator({
    "get /api/admin/hospitals": { items: [{ ...INFIRMARY, parentCcg: 3 }], count: 1, ccgs },
  });
  await dispatch(SearchHospitalList());
  dispatch(SelectHospitalItem({ ...INFIRMARY, parentCcg: 3 }));
  // Three versions meet here: the form started from group 1, the colleague stored 3 and this user
  // chose 2. The save isn't awaited, as the test is about the question that it raises on the way.
  dispatch(SaveHospital({ ...INFIRMARY, stored: { ...INFIRMARY, parentCcg: 1 } }));
  await vi.waitFor(() => expect(getState().getIn(["ui", "showPrompt"])).toBeTruthy());
  const question = String(getState().getIn(["ui", "showPrompt", "message"]));
  expect(question).toMatch(/Parent CCG.*Theirs.*Northmoor ICB.*Yours.*Eastvale ICB/);
});
