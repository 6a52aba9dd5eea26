import { buildActions } from "../../../common/utils/store/buildActions";
import { bookingHandlers } from "./bookings";
import { caseHandlers } from "./cases";
import { fileHandlers } from "./files";
import { listHandlers } from "./lists";
import { missingOutcomeHandlers } from "./missingOutcomes";
import { replyHandlers } from "./replies";
import { reportHandlers } from "./reports";

/** The lists of cases, and what can be done with a case from there. */
export const MessageListActions = buildActions(
  {
    ...listHandlers,
    ...caseHandlers,
    ...replyHandlers,
    ...bookingHandlers,
    ...missingOutcomeHandlers,
    ...fileHandlers,
    ...reportHandlers,
  },
  "MessageList",
);
