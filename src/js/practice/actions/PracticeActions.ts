import type { Id } from "../../common/records/UserRecord";
import { buildActions, SimpleAction } from "../../common/utils/buildActions";

/** The practice's own work, and the drafts that its secretaries complete. */
export const PracticeActions = buildActions({
  /** The practice's record; the function is called after the answer. */
  FetchPractice: SimpleAction<(() => void) | undefined>(),
  /** From this offset on. */
  FetchPracticeDraftCases: SimpleAction<number>(),
  /** Hands a draft back to the practice's list. */
  UnClaimDraftCase: SimpleAction<{ id: Id; errorCallback?: (error: unknown) => void }>(),
});
