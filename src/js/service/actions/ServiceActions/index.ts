import { buildActions } from "../../../common/utils/store/buildActions";
import { analyticsHandlers } from "./analytics";
import { auditHandlers } from "./audits";
import { availabilityHandlers } from "./availability";
import { callOrderHandlers } from "./callOrder";
import { caseMoveHandlers } from "./caseMoves";
import { configurationHandlers } from "./configuration";
import { deletionRequestHandlers } from "./deletionRequests";
import { ersHandlers } from "./ers";
import { ersListHandlers } from "./ersLists";
import { ersReleaseHandlers } from "./ersRelease";
import { followedRosterHandlers } from "./followedRosters";
import { inboxHandlers } from "./inbox";
import { intermediateServiceHandlers } from "./intermediateServices";
import { navigationHandlers } from "./navigation";
import { nodeHandlers } from "./nodes";
import { openedCaseHandlers } from "./openedCases";
import { outcomeHandlers } from "./outcomes";
import { peopleHandlers } from "./people";
import { reassignmentRuleHandlers } from "./reassignmentRules";
import { rightHandlers } from "./rights";
import { roleHandlers } from "./roles";
import { rosterHandlers } from "./roster";
import { rosterImportHandlers } from "./rosterImport";
import { rosterSettingHandlers } from "./rosterSettings";
import { scheduleHandlers } from "./schedules";
import { serviceHandlers } from "./service";

/** What a service manager does for the service. */
export const ServiceActions = buildActions(
  {
    ...navigationHandlers,
    ...serviceHandlers,
    ...peopleHandlers,
    ...rightHandlers,
    ...roleHandlers,
    ...inboxHandlers,
    ...caseMoveHandlers,
    ...ersHandlers,
    ...ersListHandlers,
    ...ersReleaseHandlers,
    ...rosterHandlers,
    ...scheduleHandlers,
    ...callOrderHandlers,
    ...rosterSettingHandlers,
    ...availabilityHandlers,
    ...rosterImportHandlers,
    ...followedRosterHandlers,
    ...analyticsHandlers,
    ...outcomeHandlers,
    ...openedCaseHandlers,
    ...auditHandlers,
    ...deletionRequestHandlers,
    ...configurationHandlers,
    ...nodeHandlers,
    ...intermediateServiceHandlers,
    ...reassignmentRuleHandlers,
  },
  "Service",
);
