/*
 * Shows a case from a list in one of two dialogs, depending on whether it has a summary. Each
 * dialog is loaded by a dynamic import. The persistent entry is turned into a plain object first,
 * since both dialogs take the call in that form.
 */
import type { MapOf } from "immutable";
import { type ReactElement, useMemo } from "react";
import type { CaseListEntry, CaseRecord } from "../../../common/records/cases/CaseRecord";
import type { Id } from "../../../common/records/people/UserRecord";
import type { UserState } from "../../../common/reducers/user";
import { later } from "../../../common/utils/pages/later";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { type Persistent, plain } from "../../../common/utils/store/persistent";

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
  // The conversion is repeated only for another `consultation`, so the dialogs get the same object
  // across renders.
  const call = useMemo(() => plain<CaseRecord>(consultation), [consultation]);
  const { onHide, dispatch } = callbacks;
  // The preview gets no `me` and no `onRetractConsultation`: only a case without a summary can be
  // taken back from here.
  return call.summary ? (
    <ReportPreviewModal call={call} dispatch={dispatch} onHide={onHide} />
  ) : (
    <ReportNewCaseModal call={call} me={me} {...callbacks} onPrintClick={() => window.print()} />
  );
}
