import type { MapOf } from "immutable";
import { type ReactElement, useMemo } from "react";
import type { CaseListEntry, CaseRecord } from "../../../common/records/CaseRecord";
import type { Id } from "../../../common/records/UserRecord";
import type { UserState } from "../../../common/reducers/user";
import type { Dispatch } from "../../../common/utils/buildActions";
import { later } from "../../../common/utils/later";
import { type Persistent, plain } from "../../../common/utils/persistent";

const ReportNewCaseModal = later(
  async () => (await import("../../../common/components/ReportNewCaseModal")).ReportNewCaseModal,
);
const ReportPreviewModal = later(
  async () => (await import("../../../common/components/ReportPreviewModal")).ReportPreviewModal,
);

export type ReviewQuestionsModalProps = {
  consultation: Persistent<CaseListEntry>;
  onHide: () => void;
  dispatch: Dispatch;
  /** Who looks at the case. */
  me?: MapOf<UserState>;
  /** Without it the case cannot be taken back. */
  onRetractConsultation?: (id: Id) => void;
};

/** Any case of a list, answered or not. */
export function ReviewQuestionsModal({ consultation, me, ...callbacks }: ReviewQuestionsModalProps): ReactElement {
  const call = useMemo(() => plain<CaseRecord>(consultation), [consultation]);
  const { onHide, dispatch } = callbacks;
  return call.summary ? (
    <ReportPreviewModal call={call} dispatch={dispatch} onHide={onHide} />
  ) : (
    <ReportNewCaseModal call={call} me={me} {...callbacks} onPrintClick={() => window.print()} />
  );
}
