import { expect, test } from "vitest";
import { startWith, stubPage } from "../../common/actions/fixture";
import { createImmutableStore } from "../../common/immutable-store";
import type { AdminPageState } from "../../vornalixAdmin/store";
import * as reducers from "../reducers/reducers";
import { HospitalManagementActions } from "./HospitalManagementActions";

const { SaveHospital, SearchHospitalList, SelectHospitalItem } = HospitalManagementActions.Actions;

const INFIRMARY = { id: 2, name: "Infirmary", parentCcg: 2 };
const CCGS = [{ id: 2, name: "Eastvale ICB" }];

test("hospitals come with the groups that they can belong to, and again after one was saved", async () => {
  stubPage("/vornalixAdmin");
  const saved = { ...INFIRMARY, external: true };
  const { requests } = startWith({
    "get /api/admin/hospitals": () => ({ items: [requests.length > 1 ? saved : INFIRMARY], count: 1, ccgs: CCGS }),
    "post /api/admin/hospitals/2/update": saved,
  });
  const { dispatch, getState } = createImmutableStore<Pick<AdminPageState, keyof typeof reducers>>(reducers);
  const hospitals = () => getState().get("hospitalManagement");
  await dispatch(SearchHospitalList());
  expect(hospitals().get("ccgs")).toEqual(CCGS);
  dispatch(SelectHospitalItem(INFIRMARY));
  expect(await dispatch(SaveHospital(saved))).toBe(true);
  expect(hospitals().get("selectedItem")?.get("external")).toBe(true);
  const list = { keyword: "", offset: 0, max: 8, ifSimplestInfo: true, includeSimpleServices: true };
  expect(requests.map(([, fields]) => fields)).toEqual([list, saved, list]);
});
