import type { CaseRecord } from "../../common/records/CaseRecord";
import { buildActions, SimpleAction } from "../../common/utils/buildActions";

/** What the system's administrators do. */
export const VornalixAdminActions = buildActions({
  /** `onHide` closes the case that is shown. */
  ShowDeleteCasePrompt: SimpleAction<{ call: CaseRecord; onHide?: () => void }>(),
});
