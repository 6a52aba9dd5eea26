import { buildActions } from "../../../common/utils/buildActions";
import { analyticsHandlers } from "./analytics";
import { auditHandlers } from "./audits";
import { ersHandlers } from "./ers";
import { followedRosterHandlers } from "./followedRosters";
import { inboxHandlers } from "./inbox";
import { navigationHandlers } from "./navigation";
import { openedCaseHandlers } from "./openedCases";
import { peopleHandlers } from "./people";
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
  },
  "Service",
);
