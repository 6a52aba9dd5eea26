import type { ReferralForm } from "../../common/records/ReferralForm";
import type { Id } from "../../common/records/UserRecord";
import { buildActions, SimpleAction } from "../../common/utils/buildActions";

/** The practice as the server tells it to the user, with the forms for its patients. */
export type PracticeAnswer = {
  id: Id;
  name: string;
  canConfigureReferralForms?: boolean;
  forms?: ReferralForm[];
  /** Those in use. */
  questionnaireForms?: ReferralForm[];
  templateKeys?: string[];
};

/** The practice's own work, and the drafts that its secretaries complete. */
export const PracticeActions = buildActions({
  /** The practice's record; the function is called after the answer. */
  FetchPractice: SimpleAction<(() => void) | undefined>(),
  FetchedPractice: SimpleAction<PracticeAnswer>(),
  /** From this offset on. */
  FetchPracticeDraftCases: SimpleAction<number>(),
  /** Hands a draft back to the practice's list. */
  UnClaimDraftCase: SimpleAction<{ id: Id; errorCallback?: (error: unknown) => void }>(),
});
