import { buildActions } from "../../../common/utils/buildActions";
import { bookingHandlers } from "./booking";
import { callHandlers } from "./call";
import { fileHandlers } from "./files";
import { openingHandlers } from "./opening";
import { outcomeHandlers } from "./outcome";
import { patientHandlers } from "./patient";
import { reportDestinationHandlers } from "./reportDestination";
import { serviceHandlers } from "./service";
import { writtenCaseHandlers } from "./writtenCase";

/** The referrer's case: the one being built and the one under way. */
export const LiveCallActions = buildActions({
  ...openingHandlers,
  ...patientHandlers,
  ...serviceHandlers,
  ...reportDestinationHandlers,
  ...callHandlers,
  ...writtenCaseHandlers,
  ...bookingHandlers,
  ...fileHandlers,
  ...outcomeHandlers,
});
