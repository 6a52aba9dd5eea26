/*
 * Keeps the state of the practices tab: the keyword, the page, the fetched list and the selected
 * practice. The selection is held apart from the list, so a fetched list also has to refresh the
 * selection, while Saved replaces the selection and leaves the list as it is until the next fetch.
 */
import type { AdministeredPractice } from "../../common/records/practices/PracticeRecord";
import { freshest, withChanges } from "../../common/reducers/selectedRecord";
import { createReducer } from "../../common/utils/store/createReducer";
import { mapOf, type Persistent, patch, persist } from "../../common/utils/store/persistent";
import type { PracticeManagementActions } from "../actions/PracticeManagementActions";

export type PracticeList = { items: AdministeredPractice[]; count: number };

export type PracticeManagementState = {
  selectedItem: Persistent<AdministeredPractice> | null;
  searchKeyword: string;
  /** Counts pages. */
  searchOffset: number;
  searchMax: number;
  result: Persistent<PracticeList> | null;
  editing: boolean;
};

export const INITIAL_PRACTICE_MANAGEMENT_STATE = mapOf<PracticeManagementState>({
  selectedItem: null,
  searchKeyword: "",
  searchOffset: 0,
  searchMax: 8,
  result: null,
  editing: false,
});

/** The practices, and the one that is edited. */
export const practiceManagement = createReducer(INITIAL_PRACTICE_MANAGEMENT_STATE)
  .reactOnlyTo<typeof PracticeManagementActions>("practiceManagement", {
    UpdateSearchKeyword: (state, searchKeyword) => patch(state, { searchKeyword }),
    SearchList: (state, { offset }) => patch(state, { searchOffset: offset }),
    FetchedList(state, list) {
      // The defaults come first, so an answer that lacks items or count still gives an empty list
      // with a count of 0.
      const result = persist<PracticeList>({ items: [], count: 0, ...list });
      return patch(state, { result, selectedItem: freshest(state.get("selectedItem"), result.get("items")) });
    },

    SelectItem: (state, practice) => patch(state, { selectedItem: persist(practice) }),
    Saved: (state, practice) => patch(state, { selectedItem: persist(practice) }),
    // With nothing selected the null is handed back, and the edit has no effect.
    UpdateField: (state, fields) =>
      state.update("selectedItem", (practice) => practice && withChanges(practice, fields)),

    EditingItem: (state) => patch(state, { editing: true }),
    // A selected record without an id is dropped together with the editing. Where there is an id,
    // the spread gets false, adds nothing, and the selection stays.
    CancelEditingItem: (state) =>
      patch(state, { editing: false, ...(!state.get("selectedItem")?.get("id") && { selectedItem: null }) }),
  })
  .build();
