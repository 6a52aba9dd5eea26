import type { HospitalRecord } from "../../common/records/HospitalRecord";
import type { Id } from "../../common/records/UserRecord";
import { createReducer } from "../../common/utils/createReducer";
import { mapOf, type Persistent } from "../../common/utils/persistent";

export type HospitalManagementState = {
  selectedItem: Persistent<HospitalRecord> | null;
  searchKeyword: string;
  /** Counts pages. */
  searchOffset: number;
  searchMax: number;
  result: Persistent<{ items: HospitalRecord[]; count: number }> | null;
  /** To which a hospital can belong. */
  ccgs: Persistent<{ id: Id; name: string }[]> | null;
};

export const INITIAL_HOSPITAL_MANAGEMENT_STATE = mapOf<HospitalManagementState>({
  selectedItem: null,
  searchKeyword: "",
  searchOffset: 0,
  searchMax: 8,
  result: null,
  ccgs: null,
});

/** The hospitals, and the one that is edited. */
export const hospitalManagement = createReducer(INITIAL_HOSPITAL_MANAGEMENT_STATE).build();
