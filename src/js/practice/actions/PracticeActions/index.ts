import { buildActions } from "../../../common/utils/store/buildActions";
import { analyticsHandlers } from "./analytics";
import { apiKeyHandlers } from "./apiKey";
import { auditHandlers } from "./audits";
import { availableServiceHandlers } from "./availableServices";
import { caseListHandlers } from "./caseLists";
import { deletionRequestHandlers } from "./deletionRequests";
import { detailsHandlers } from "./details";
import { draftHandlers } from "./drafts";
import { inboxHandlers } from "./inbox";
import { inboxCaseHandlers } from "./inboxCases";
import { navigationHandlers } from "./navigation";
import { newcomerHandlers } from "./newcomers";
import { openedCaseHandlers } from "./openedCases";
import { peopleHandlers } from "./people";
import { practiceHandlers } from "./practice";
import { rightHandlers } from "./rights";
import { roleHandlers } from "./roles";

/** The practice's own work, and the drafts that its secretaries complete. */
export const PracticeActions = buildActions(
  {
    ...navigationHandlers,
    ...practiceHandlers,
    ...peopleHandlers,
    ...newcomerHandlers,
    ...rightHandlers,
    ...roleHandlers,
    ...caseListHandlers,
    ...draftHandlers,
    ...inboxHandlers,
    ...inboxCaseHandlers,
    ...openedCaseHandlers,
    ...analyticsHandlers,
    ...apiKeyHandlers,
    ...auditHandlers,
    ...availableServiceHandlers,
    ...deletionRequestHandlers,
    ...detailsHandlers,
  },
  "Practice",
);
