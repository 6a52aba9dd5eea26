import type { AdministeredPractice } from "../../common/records/PracticeRecord";
import { createReducer } from "../../common/utils/createReducer";
import { mapOf, type Persistent } from "../../common/utils/persistent";

export type PracticeManagementState = {
  selectedItem: Persistent<AdministeredPractice> | null;
  searchKeyword: string;
  /** Counts pages. */
  searchOffset: number;
  searchMax: number;
  result: Persistent<{ items: AdministeredPractice[]; count: number }> | null;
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
export const practiceManagement = createReducer(INITIAL_PRACTICE_MANAGEMENT_STATE).build();
