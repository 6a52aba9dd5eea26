import { buildActions } from "../../../common/utils/store/buildActions";
import { auditHandlers } from "./audits";
import { deletedCaseHandlers } from "./deletedCases";
import { deletionHandlers } from "./deletion";
import { deletionRequestHandlers } from "./deletionRequests";
import { foundCaseHandlers } from "./foundCase";
import { meshMessageHandlers } from "./meshMessages";
import { reportConfigHandlers } from "./reportConfigs";

/** What the system's administrators do with cases, and where they read who did what. */
export const VornalixAdminActions = buildActions(
  {
    ...auditHandlers,
    ...deletedCaseHandlers,
    ...deletionHandlers,
    ...deletionRequestHandlers,
    ...foundCaseHandlers,
    ...meshMessageHandlers,
    ...reportConfigHandlers,
  },
  "VornalixAdmin",
);
