import { buildActions } from "../../../common/utils/buildActions";
import { analyticsHandlers } from "./analytics";
import { apiKeyHandlers } from "./apiKey";
import { draftHandlers } from "./drafts";
import { inboxHandlers } from "./inbox";
import { navigationHandlers } from "./navigation";
import { practiceHandlers } from "./practice";

/** The practice's own work, and the drafts that its secretaries complete. */
export const PracticeActions = buildActions(
  {
    ...navigationHandlers,
    ...practiceHandlers,
    ...draftHandlers,
    ...inboxHandlers,
    ...analyticsHandlers,
    ...apiKeyHandlers,
  },
  "Practice",
);
