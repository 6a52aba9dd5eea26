import { buildActions } from "../../../common/utils/store/buildActions";
import { addendumHandlers } from "./addenda";
import { answerHandlers } from "./answers";
import { bookingHandlers } from "./bookings";
import { claimingHandlers } from "./claiming";
import { dictationHandlers } from "./dictation";
import { earlierCaseHandlers } from "./earlierCases";
import { ersReferralHandlers } from "./ersReferral";
import { fileHandlers } from "./files";
import { followUpHandlers } from "./followUp";
import { handingOnHandlers } from "./handingOn";
import { liveCaseHandlers } from "./liveCase";
import { openingHandlers } from "./opening";
import { outcomeHandlers } from "./outcome";
import { releasingHandlers } from "./releasing";
import { reportHandlers } from "./report";
import { submittingHandlers } from "./submitting";

/** So long a report that was sent can be taken back. */
export const UNDO_TIME_PERIOD_SECS = 25;

/** What the specialist does with a case. */
export const LiveCallActions = buildActions(
  {
    ...openingHandlers,
    ...liveCaseHandlers,
    ...earlierCaseHandlers,
    ...claimingHandlers,
    ...releasingHandlers,
    ...fileHandlers,
    ...bookingHandlers,
    ...reportHandlers,
    ...outcomeHandlers,
    ...submittingHandlers,
    ...answerHandlers,
    ...addendumHandlers,
    ...handingOnHandlers,
    ...followUpHandlers,
    ...ersReferralHandlers,
    ...dictationHandlers,
  },
  "SpecialistLiveCall",
);
