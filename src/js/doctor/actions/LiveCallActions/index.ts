import { buildActions } from "../../../common/utils/store/buildActions";
import { assistantHandlers } from "./assistant";
import { bookingHandlers } from "./booking";
import { bookingLiveChatHandlers } from "./bookingLiveChat";
import { callHandlers } from "./call";
import { contactHandlers } from "./contact";
import { creationHandlers } from "./creation";
import { draftHandlers } from "./drafts";
import { fileHandlers } from "./files";
import { openingHandlers } from "./opening";
import { outcomeHandlers } from "./outcome";
import { patientHandlers } from "./patient";
import { patientUploadHandlers } from "./patientUploads";
import { previousCaseHandlers } from "./previousCases";
import { referralHandlers } from "./referral";
import { reportDestinationHandlers } from "./reportDestination";
import { retryingHandlers } from "./retrying";
import { sendingWrittenCaseHandlers } from "./sendingWrittenCase";
import { sentCaseFileHandlers } from "./sentCaseFiles";
import { serviceHandlers } from "./service";
import { writtenCaseHandlers } from "./writtenCase";

/** The referrer's case: the one being built and the one under way. */
export const LiveCallActions = buildActions(
  {
    ...openingHandlers,
    ...referralHandlers,
    ...patientHandlers,
    ...assistantHandlers,
    ...serviceHandlers,
    ...contactHandlers,
    ...reportDestinationHandlers,
    ...creationHandlers,
    ...callHandlers,
    ...retryingHandlers,
    ...writtenCaseHandlers,
    ...sendingWrittenCaseHandlers,
    ...draftHandlers,
    ...bookingHandlers,
    ...bookingLiveChatHandlers,
    ...fileHandlers,
    ...sentCaseFileHandlers,
    ...previousCaseHandlers,
    ...patientUploadHandlers,
    ...outcomeHandlers,
  },
  "ReferrerLiveCall",
);
