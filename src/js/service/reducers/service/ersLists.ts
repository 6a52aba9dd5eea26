import type { MapOf } from "immutable";
import type { ErsListFilter, ErsListName } from "../../../common/records/cases/ErsLists";
import type { Id } from "../../../common/records/people/UserRecord";
import type { Reactions } from "../../../common/utils/store/createReducer";
import { mapOf, type Persistent, patch, persist } from "../../../common/utils/store/persistent";
import type { ServiceActions } from "../../actions/ServiceActions";
import type { ShownPage } from "../../actions/ServiceActions/ersLists";
import type { ServiceState } from ".";

/** A list's filter, and how it was at first. */
export type ErsListParams = ErsListFilter & { originParams: ErsListFilter };

export type ErsReleaseRun = {
  items: Id[];
  /** How many of them have been answered. */
  index: number;
  total: number;
  /** How many could not be sent. */
  errors: number;
};

export type ErsListsState = {
  /** Of the outbox. */
  ersParams: MapOf<{ offset: number; max: number }>;
  ersConsultations: MapOf<Record<ErsListName, Persistent<ShownPage>>>;
  ersFailedParams: Persistent<ErsListParams>;
  ersSubmittedParams: Persistent<ErsListParams>;
  ersResolveParams: Persistent<ErsListParams>;
  /** While cases are being sent. */
  releaseErsCases: MapOf<ErsReleaseRun> | null;
};

const FIRST_PAGE = { offset: 0, max: 10 };
const NO_CASES = persist<ShownPage>({ items: [], ...FIRST_PAGE });

const FILTER: ErsListFilter = {
  ...FIRST_PAGE,
  from: null,
  to: null,
  submitFrom: null,
  submitTo: null,
  types: ["TEXT", "CALL", "VIDEO"],
  clinicians: null,
  pathways: null,
  outcomes: null,
};
const PARAMS = persist<ErsListParams>({ ...FILTER, originParams: FILTER });

export const INITIAL_ERS_LISTS_STATE: ErsListsState = {
  ersParams: mapOf(FIRST_PAGE),
  ersConsultations: mapOf({ unsubmitted: NO_CASES, failed: NO_CASES, submitted: NO_CASES, resolve: NO_CASES }),
  ersFailedParams: PARAMS,
  ersSubmittedParams: PARAMS,
  ersResolveParams: PARAMS,
  releaseErsCases: null,
};

/** The lists that can be narrowed down. */
export type FilteredErsList = Exclude<ErsListName, "unsubmitted">;

/** Where the filter of each is. */
export const ERS_LIST_PARAMS = {
  failed: "ersFailedParams",
  submitted: "ersSubmittedParams",
  resolve: "ersResolveParams",
} as const satisfies Record<FilteredErsList, keyof ErsListsState>;

type State = MapOf<ServiceState>;

export const ersListsReactions = {
  /** The view opens on the first page, and stays on the one that is chosen when it is brought up to date. */
  ShowErs: (state) => withPage(state, "unsubmitted", { offset: 0 }),
  FetchedErsConsultation(state, { submitted, failedCount, ...page }) {
    const shown = withPage(state, submitted ? "submitted" : "unsubmitted", page);
    return failedCount === undefined ? shown : withPage(shown, "failed", { count: failedCount });
  },

  FetchedFailedErsConsultation: (state, page) => withFilteredPage(state, "failed", page),
  FetchedSubmittedErsConsultation: (state, page) => withFilteredPage(state, "submitted", page),
  FetchedResolveErsConsultation: (state, page) => withFilteredPage(state, "resolve", page),
  UpdateFailedErsParams: (state, changes) => withFilter(state, "failed", changes),
  UpdateSubmittedErsParams: (state, changes) => withFilter(state, "submitted", changes),
  UpdateResolveErsParams: (state, changes) => withFilter(state, "resolve", changes),

  ReleaseErsCases: (state, run) => state.set("releaseErsCases", mapOf(run)),
  ReleaseSingleErsCase: (state, { index }) => state.update("releaseErsCases", (run) => run && patch(run, { index })),
  CompletedReleasingSingleErsCase: (state, { error }) =>
    state.update("releaseErsCases", (run) => run && patch(run, { errors: run.get("errors") + (error ? 1 : 0) })),
  CompleteReleaseErsCases: (state) => state.set("releaseErsCases", null),
  CancelReleaseErsCases: (state) => state.set("releaseErsCases", null),
} satisfies Reactions<State, typeof ServiceActions>;

/** What it does not tell stays: a page that could not be loaded can still be narrowed down otherwise. */
function withPage(state: State, list: ErsListName, page: Partial<ShownPage>): State {
  return state.update("ersConsultations", (lists) =>
    lists.update(list, (former) => patch(former, persist(page).toObject())),
  );
}

/** The page that was asked for may be gone. */
function withFilteredPage(state: State, list: FilteredErsList, page: ShownPage): State {
  return withFilter(withPage(state, list, page), list, { offset: page.offset });
}

function withFilter(state: State, list: FilteredErsList, changes: Partial<ErsListFilter>): State {
  return state.update(ERS_LIST_PARAMS[list], (filter) => patch(filter, persist(changes).toObject()));
}
