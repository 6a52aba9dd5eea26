/*
 * Keeps the search, its latest result, the groups and the hospital being edited. Search actions
 * set the keyword and page, and the fetched list then replaces the result and may refresh the
 * selected hospital. Selecting and saving both replace that hospital as a whole.
 */
import type { HospitalRecord } from "../../common/records/administration/HospitalRecord";
import type { Id } from "../../common/records/people/UserRecord";
import { freshest, withChanges } from "../../common/reducers/selectedRecord";
import { createReducer } from "../../common/utils/store/createReducer";
import { mapOf, type Persistent, patch, persist } from "../../common/utils/store/persistent";
import type { HospitalManagementActions } from "../actions/HospitalManagementActions";

export type HospitalList = { items: HospitalRecord[]; count: number; ccgs?: { id: Id; name: string }[] };

export type HospitalManagementState = {
  selectedItem: Persistent<HospitalRecord> | null;
  searchKeyword: string;
  /** Counts pages. */
  searchOffset: number;
  /**
   * Hospitals to a page: with 8, a searchOffset of 2 stands for the third page, which starts after
   * 16 hospitals.
   */
  searchMax: number;
  result: Persistent<HospitalList> | null;
  /** To which a hospital can belong. */
  ccgs: NonNullable<HospitalList["ccgs"]>;
};

export const INITIAL_HOSPITAL_MANAGEMENT_STATE = mapOf<HospitalManagementState>({
  selectedItem: null,
  searchKeyword: "",
  searchOffset: 0,
  searchMax: 8,
  result: null,
  ccgs: [],
});

/** The hospitals, and the one that is edited. */
export const hospitalManagement = createReducer(INITIAL_HOSPITAL_MANAGEMENT_STATE)
  .reactOnlyTo<typeof HospitalManagementActions>("hospitalManagement", {
    UpdateHospitalSearchKeyword: (state, searchKeyword) => patch(state, { searchKeyword }),
    SearchHospitalList: (state, { offset }) => patch(state, { searchOffset: offset }),
    FetchedHospitalList(state, list) {
      // The defaults come first, so a list without items or count still gives an empty result with
      // a count of 0.
      const result = persist<HospitalList>({ items: [], count: 0, ...list });
      const selectedItem = freshest(state.get("selectedItem"), result.get("items"));
      // The list that is shown after a failure is an empty one; the selected hospital keeps its group.
      const ccgs = list.items ? (list.ccgs ?? []) : state.get("ccgs");
      return patch(state, { result, selectedItem, ccgs });
    },

    SelectHospitalItem: (state, hospital) => patch(state, { selectedItem: persist(hospital) }),
    HospitalSaved: (state, hospital) => patch(state, { selectedItem: persist(hospital) }),
    // Changes the selected hospital in the state alone. With none selected, null stays null and
    // the fields are dropped.
    UpdateField: (state, fields) =>
      state.update("selectedItem", (hospital) => hospital && withChanges(hospital, fields)),
  })
  .build();
