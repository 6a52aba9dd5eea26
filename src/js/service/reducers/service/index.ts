/*
 * Joins the parts of the service slice into one flat state and one reducer. Each part brings its
 * type, its first values and its reactions; these get the whole state, so one part can read or
 * reset what another holds, as the inbox does with `selected`. The service's record comes in
 * through FetchedService, which hands it on to the roster, the figures and both configuration
 * trees in a single patch. What the parts don't cover, such as clinicians and managing
 * organisations, is handled here.
 */
import { List, type MapOf } from "immutable";
import type { CaseRecord } from "../../../common/records/cases/CaseRecord";
import type { OrganisationEntry } from "../../../common/records/people/UserRecord";
import type { ServiceRecord } from "../../../common/records/services/ServiceRecord";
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
import type { UserManagementActions } from "../../../users/actions/UserManagementActions";
import type { ServiceActions } from "../../actions/ServiceActions";
import type { Clinician, ServiceCcg } from "../../actions/ServiceActions/service";
import {
  analysed,
  INITIAL_SERVICE_ANALYTICS_STATE,
  type ServiceAnalyticsState,
  serviceAnalyticsReactions,
} from "./analytics";
import { type AuditsState, auditReactions, INITIAL_AUDITS_STATE } from "./audits";
import { type AvailabilityState, availabilityReactions, INITIAL_AVAILABILITY_STATE } from "./availability";
import {
  type ConfigurationState,
  configurationReactions,
  INITIAL_CONFIGURATION_STATE,
  refreshed,
  refreshedTree,
} from "./configuration";
import { type ErsState, ersReactions, INITIAL_ERS_STATE } from "./ers";
import { type ErsListsState, ersListsReactions, INITIAL_ERS_LISTS_STATE } from "./ersLists";
import { INITIAL_INBOX_STATE, type InboxState, inboxReactions } from "./inbox";
import { INITIAL_OUTCOMES_STATE, type OutcomesState, outcomeReactions } from "./outcomes";
import { INITIAL_PEOPLE_STATE, type PeopleState, peopleReactions } from "./people";
import {
  INITIAL_REASSIGNMENT_RULES_STATE,
  type ReassignmentRulesState,
  reassignmentRuleReactions,
} from "./reassignmentRules";
import { INITIAL_ROSTER_STATE, type RosterState, rosterReactions } from "./roster";
import { INITIAL_ROSTER_IMPORT_STATE, type RosterImportState, rosterImportReactions } from "./rosterImport";
import { INITIAL_ROSTER_SETTINGS_STATE, type RosterSettingsState, rosterSettingsReactions } from "./rosterSettings";

type Service = Persistent<ServiceRecord>;
type Case = Persistent<CaseRecord>;

/**
 * Being flat, the parts share one set of field names: a new field must not have a name that
 * another part uses.
 */
export type ServiceState = PeopleState &
  ConfigurationState &
  ReassignmentRulesState &
  ErsState &
  InboxState &
  ErsListsState &
  RosterState &
  RosterSettingsState &
  AvailabilityState &
  RosterImportState &
  AuditsState &
  DeletionRequestsState &
  OpenedCasesState &
  OutcomesState &
  ServiceAnalyticsState & {
    /** As the server told it last. */
    selected: Service | null;
    clinicians: List<Persistent<Clinician>>;
    /** Found by name among those that the user manages. */
    managingOrganizations: List<Persistent<OrganisationEntry>>;
    intermediateConfig: MapOf<{ ccgs: List<Persistent<ServiceCcg>> }>;
    /** The case whose comments are read. */
    commentCall: Case | null;
  };

/**
 * Of two spreads with the same key the later one wins without a word, and the same goes for the
 * reactions below.
 */
export const INITIAL_SERVICE_STATE = mapOf<ServiceState>({
  ...INITIAL_PEOPLE_STATE,
  ...INITIAL_CONFIGURATION_STATE,
  ...INITIAL_REASSIGNMENT_RULES_STATE,
  ...INITIAL_ERS_STATE,
  ...INITIAL_INBOX_STATE,
  ...INITIAL_ERS_LISTS_STATE,
  ...INITIAL_ROSTER_STATE,
  ...INITIAL_ROSTER_SETTINGS_STATE,
  ...INITIAL_AVAILABILITY_STATE,
  ...INITIAL_ROSTER_IMPORT_STATE,
  ...INITIAL_AUDITS_STATE,
  ...INITIAL_DELETION_REQUESTS_STATE,
  ...INITIAL_OPENED_CASES_STATE,
  ...INITIAL_OUTCOMES_STATE,
  ...INITIAL_SERVICE_ANALYTICS_STATE,
  selected: null,
  clinicians: List(),
  managingOrganizations: List(),
  intermediateConfig: mapOf({ ccgs: List<Persistent<ServiceCcg>>() }),
  commentCall: null,
});

/** The service that is managed, and how its manager looks at it. */
export const service = createReducer(INITIAL_SERVICE_STATE)
  .reactOnlyTo<typeof ServiceActions>("Service", {
    ...peopleReactions,
    ...configurationReactions,
    ...reassignmentRuleReactions,
    ...ersReactions,
    ...inboxReactions,
    ...ersListsReactions,
    ...rosterReactions,
    ...rosterSettingsReactions,
    ...availabilityReactions,
    ...rosterImportReactions,
    ...auditReactions,
    ...deletionRequestReactions,
    FetchedServiceDeleteRequest: showRequests,
    ...openedCaseReactions,
    ...outcomeReactions,
    ...serviceAnalyticsReactions,

    // Works everything out from the state as it was before the record. `analysed` needs the former
    // service to tell whether this is another one, and the trees need their former nodes to find
    // the selection again.
    FetchedService(state, { department }) {
      // The rest of this reaction takes `selected` and not `department`, so the analytics, the
      // roster and the trees all work from the same persistent record.
      const selected = keepUnchanged(state.get("selected"), persist(department));
      const logs = state.get("configurationLogs");
      // Just the first role counts; with an empty list it is undefined and matches none.
      const [shownRole] = state.get("rosterParams").get("roles");
      const roles = selected.get("roles");
      // The roster stays with its role while the service has it. With roles 4, 5 and 6 and 5
      // shown, 5 stays; once 5 is gone, 4 is shown; without any roles the list becomes empty.
      const role = roles?.find((one) => one.get("id") === shownRole) ?? roles?.first();
      // `configuration` may come back as it was, when it has edits that are not saved.
      // `configurationLogs` holds no edits, so its tree is always replaced. `analysed` returns
      // only what has to change, and fields it leaves out keep their values.
      return patch(state, {
        selected,
        rosterParams: patch(state.get("rosterParams"), { roles: role ? [role.get("id")] : [] }),
        ...analysed(state, selected),
        configuration: refreshed(state.get("configuration"), selected),
        configurationLogs: patch(logs, refreshedTree(logs, selected)),
      });
    },
    // Patches the one field, so whatever else the map may come to hold is kept.
    FetchedServiceCcgs: (state, { ccgs }) =>
      state.update("intermediateConfig", (config) => patch(config, { ccgs: persist(ccgs) })),
    FetchedClinicians: (state, clinicians) => state.set("clinicians", persist(clinicians)),

    // The case itself is kept, not its id, so a newer record of it does not show up here by
    // itself.
    CommentOutcome: (state, call) => state.set("commentCall", call),
    CancelCommentOutcome: (state) => state.set("commentCall", null),
  })
  .reactTo<typeof UserManagementActions>({
    // None of them may be chosen for a text that finds others.
    FetchManagingOrganisations: (state) => state.set("managingOrganizations", List()),
    // An answer that leaves out `managingServices` counts as one that found nobody, and the list
    // is emptied.
    ManagingOrganisationsFetched: (state, { managingServices = [] }) =>
      state.set("managingOrganizations", persist(managingServices)),
  })
  .build();
