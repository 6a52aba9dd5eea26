import type { MapOf } from "immutable";
import type { CaseListEntry } from "../../../common/records/cases/CaseRecord";
import type { Reactions } from "../../../common/utils/store/createReducer";
import { keepUnchanged } from "../../../common/utils/store/keepUnchanged";
import { type Persistent, patch, persist } from "../../../common/utils/store/persistent";
import type { PracticeActions } from "../../actions/PracticeActions";
import type { PracticeState } from ".";

export type CasePage = {
  items: CaseListEntry[];
  /** On all pages; null until the server has told it. */
  count: number | null;
  offset: number;
  max: number;
  /** Only what the user has claimed, or has sent. */
  mineAssignedDrafts?: boolean;
  mine?: boolean;
};

/** Drafts that wait for a secretary, that one has claimed and that were sent; and what an earlier system has left. */
export type CaseListName = "unassignedDraftCases" | "assignedDraftCases" | "sentDraftCases" | "historicalCases";

export type CaseListsState = Record<CaseListName, Persistent<CasePage>>;

const FIRST_PAGE: CasePage = { items: [], count: null, offset: 0, max: 10 };

export const INITIAL_CASE_LISTS_STATE: CaseListsState = {
  unassignedDraftCases: persist(FIRST_PAGE),
  assignedDraftCases: persist({ ...FIRST_PAGE, mineAssignedDrafts: true }),
  sentDraftCases: persist({ ...FIRST_PAGE, mine: true }),
  historicalCases: persist(FIRST_PAGE),
};

/** Of what is asked for without a value the former one holds. */
const change =
  (name: CaseListName) =>
  (state: MapOf<PracticeState>, fields: Partial<CasePage>): MapOf<PracticeState> =>
    state.update(name, (list) => {
      const given = Object.entries(fields).filter(([, value]) => value !== undefined);
      return keepUnchanged(list, patch(list, persist(Object.fromEntries(given) as Partial<CasePage>).toObject()));
    });

export const caseListReactions = {
  FetchPracticeUnassignedDraftCases: change("unassignedDraftCases"),
  FetchedPracticeUnassignedDraftCases: change("unassignedDraftCases"),
  FetchPracticeAssignedDraftCases: change("assignedDraftCases"),
  FetchedPracticeAssignedDraftCases: change("assignedDraftCases"),
  FetchPracticeSentDraftCases: change("sentDraftCases"),
  FetchedPracticeSentDraftCases: change("sentDraftCases"),
  FetchPracticeHistoricalCases: change("historicalCases"),
  FetchedPracticeHistoricalCases: change("historicalCases"),
} satisfies Reactions<MapOf<PracticeState>, typeof PracticeActions>;
