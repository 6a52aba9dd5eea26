import type { Id } from "../../../common/records/UserRecord";
import { SimpleAction } from "../../../common/utils/buildActions";

/** What clinicians have begun, and the practice's secretaries complete. Pages of lists begin at an offset. */
export const draftHandlers = {
  FetchPracticeDraftCases: SimpleAction<number | undefined>(),
  FetchPracticeUnassignedDraftCases: SimpleAction<number | undefined>(),
  ClaimDraftCase: SimpleAction<{ id: Id }>(),
  /** Hands a draft back to the practice's list. */
  UnClaimDraftCase: SimpleAction<{ id: Id; errorCallback?: (error: unknown) => void }>(),
};
