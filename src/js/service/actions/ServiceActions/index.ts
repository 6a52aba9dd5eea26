import { buildActions } from "../../../common/utils/buildActions";
import { analyticsHandlers } from "./analytics";
import { auditHandlers } from "./audits";
import { configurationHandlers } from "./configuration";
import { ersHandlers } from "./ers";
import { followedRosterHandlers } from "./followedRosters";
import { inboxHandlers } from "./inbox";
import { intermediateServiceHandlers } from "./intermediateServices";
import { navigationHandlers } from "./navigation";
import { nodeHandlers } from "./nodes";
import { openedCaseHandlers } from "./openedCases";
import { peopleHandlers } from "./people";
import { reassignmentRuleHandlers } from "./reassignmentRules";
import { rightHandlers } from "./rights";
import { roleHandlers } from "./roles";
import { rosterHandlers } from "./roster";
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
    ...ersHandlers,
    ...rosterHandlers,
    ...followedRosterHandlers,
    ...analyticsHandlers,
    ...openedCaseHandlers,
    ...auditHandlers,
    ...configurationHandlers,
    ...nodeHandlers,
    ...intermediateServiceHandlers,
    ...reassignmentRuleHandlers,
  },
  "Service",
);
