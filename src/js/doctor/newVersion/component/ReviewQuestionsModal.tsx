import type { MapOf } from "immutable";
import type { CaseListEntry } from "../../../common/records/CaseRecord";
import type { Id } from "../../../common/records/UserRecord";
import type { UserState } from "../../../common/reducers/user";
import type { Dispatch } from "../../../common/utils/buildActions";
import type { Persistent } from "../../../common/utils/persistent";

export type ReviewQuestionsModalProps = {
  consultation: Persistent<CaseListEntry>;
  onHide: () => void;
  dispatch: Dispatch;
  /** Who looks at the case. */
  me?: MapOf<UserState>;
  /** Without it the case cannot be taken back. */
  onRetractConsultation?: (id: Id) => void;
};

/** The place of the dialog that shows any case of a list, answered or not. */
export function ReviewQuestionsModal(_props: ReviewQuestionsModalProps): null {
  return null;
}
