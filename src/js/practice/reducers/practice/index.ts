/*
 * Joins the practice's slices into one flat Immutable map with one reducer: their initial values
 * are spread into a single object, and so are their reactions. A slice's reaction therefore gets
 * the whole state and can read what another slice keeps, as CreatingGPUser reads `selected`. Names
 * share one space, so of two equal keys or action names the one spread later wins. Reactions to
 * other sets of actions follow at the end of the chain.
 */
import { List } from "immutable";
import type { OrganisationEntry } from "../../../common/records/people/UserRecord";
import type { ApiKey } from "../../../common/records/practices/ApiKey";
import type { PracticeRecord } from "../../../common/records/practices/PracticeRecord";
import {
  type DeletionRequestsState,
  deletionRequestReactions,
  INITIAL_DELETION_REQUESTS_STATE,
  showRequests,
} from "../../../common/reducers/deletionRequests";
import {
  INITIAL_OPENED_CASES_STATE,
  type OpenedCasesState,
  openedCaseReactions,
} from "../../../common/reducers/openedCases";
import { createReducer } from "../../../common/utils/store/createReducer";
import { keepUnchanged } from "../../../common/utils/store/keepUnchanged";
import { mapOf, type Persistent, patch, persist } from "../../../common/utils/store/persistent";
import type { MessageListActions } from "../../../doctor/actions/MessageListActions";
import type { UserManagementActions } from "../../../users/actions/UserManagementActions";
import type { PracticeActions } from "../../actions/PracticeActions";
import type { Clinician } from "../../actions/PracticeActions/practice";
import {
  analysed,
  INITIAL_PRACTICE_ANALYTICS_STATE,
  type PracticeAnalyticsState,
  practiceAnalyticsReactions,
} from "./analytics";
import { type AuditsState, auditReactions, INITIAL_AUDITS_STATE } from "./audits";
import {
  type AvailableServicesState,
  availableServicesReactions,
  INITIAL_AVAILABLE_SERVICES_STATE,
} from "./availableServices";
import { type CaseListsState, caseListReactions, INITIAL_CASE_LISTS_STATE } from "./caseLists";
import { type DetailsState, detailsReactions, INITIAL_DETAILS_STATE } from "./details";
import { INITIAL_INBOX_STATE, type InboxState, inboxReactions } from "./inbox";
import { INITIAL_PEOPLE_STATE, type PeopleState, peopleReactions } from "./people";

/**
 * An intersection and not nested maps, so slices that declare the same field must agree on its
 * type. Slices such as people import this type back to check their reactions; as a type-only
 * import it makes no circle at run time.
 */
export type PracticeState = AuditsState &
  AvailableServicesState &
  CaseListsState &
  DeletionRequestsState &
  DetailsState &
  InboxState &
  OpenedCasesState &
  PeopleState &
  PracticeAnalyticsState & {
    /** As the server told it last. */
    selected: Persistent<PracticeRecord> | null;
    clinicians: List<Persistent<Clinician>>;
    apiKey: Persistent<ApiKey> | null;
    /** Found by name among those that the user manages. */
    managingOrganizations: List<Persistent<OrganisationEntry>>;
  };

/**
 * The lists start empty and not as null, so readers can go through them before anything is
 * fetched.
 */
export const INITIAL_PRACTICE_STATE = mapOf<PracticeState>({
  ...INITIAL_AUDITS_STATE,
  ...INITIAL_AVAILABLE_SERVICES_STATE,
  ...INITIAL_CASE_LISTS_STATE,
  ...INITIAL_DELETION_REQUESTS_STATE,
  ...INITIAL_DETAILS_STATE,
  ...INITIAL_INBOX_STATE,
  ...INITIAL_OPENED_CASES_STATE,
  ...INITIAL_PEOPLE_STATE,
  ...INITIAL_PRACTICE_ANALYTICS_STATE,
  selected: null,
  clinicians: List(),
  apiKey: null,
  managingOrganizations: List(),
});

/** The practice that is managed, and how its people look at it. */
export const practice = createReducer(INITIAL_PRACTICE_STATE)
  .reactOnlyTo<typeof PracticeActions>("Practice", {
    ...auditReactions,
    ...availableServicesReactions,
    ...caseListReactions,
    ...deletionRequestReactions,
    FetchedPracticeDeleteRequest: showRequests,
    ...detailsReactions,
    ...inboxReactions,
    ...openedCaseReactions,
    ...peopleReactions,
    ...practiceAnalyticsReactions,

    // What keepUnchanged returns goes both into `selected` and into `analysed`, so the figures are
    // worked out from the very object that the state keeps. A single patch writes them together,
    // and nobody sees a new record beside old figures.
    FetchedPractice(state, record) {
      const selected = keepUnchanged(state.get("selected"), persist(record));
      return patch(state, { selected, ...analysed(state, selected) });
    },
    FetchedClinicians: (state, clinicians) => state.set("clinicians", persist(clinicians)),
    // A null answer skips persist and is stored as null, which clears a key held before.
    FetchedApiKey: (state, apiKey) => state.set("apiKey", apiKey && persist(apiKey)),
  })
  .reactOnlyTo<typeof MessageListActions>("MessageList", { ReadReport: openedCaseReactions.OpenReport })
  .reactTo<typeof UserManagementActions>({
    // None of them may be chosen for a text that finds others.
    FetchManagingOrganisations: (state) => state.set("managingOrganizations", List()),
    // An answer that leaves `managingPractices` out counts as nothing found and empties the list.
    ManagingOrganisationsFetched: (state, { managingPractices = [] }) =>
      state.set("managingOrganizations", persist(managingPractices)),
  })
  .build();
