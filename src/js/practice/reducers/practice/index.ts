import { List } from "immutable";
import type { PracticeRecord } from "../../../common/records/PracticeRecord";
import { createReducer } from "../../../common/utils/createReducer";
import { keepUnchanged } from "../../../common/utils/keepUnchanged";
import { mapOf, type Persistent, persist } from "../../../common/utils/persistent";
import type { PracticeActions } from "../../actions/PracticeActions";
import type { Clinician } from "../../actions/PracticeActions/practice";

export type PracticeState = {
  /** As the server told it last. */
  selected: Persistent<PracticeRecord> | null;
  clinicians: List<Persistent<Clinician>>;
};

export const INITIAL_PRACTICE_STATE = mapOf<PracticeState>({ selected: null, clinicians: List() });

/** The practice that is managed, and how its people look at it. */
export const practice = createReducer(INITIAL_PRACTICE_STATE)
  .reactOnlyTo<typeof PracticeActions>("Practice", {
    FetchedPractice: (state, record) => state.set("selected", keepUnchanged(state.get("selected"), persist(record))),
    FetchedClinicians: (state, clinicians) => state.set("clinicians", persist(clinicians)),
  })
  .build();
