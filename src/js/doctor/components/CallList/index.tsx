/*
 * Shows a table of cases and decides what opening one of them does. The state of the clicked case
 * is turned into a named step, and a lookup runs the handler for it: most go out to the parent's
 * callbacks, while a review opens a dialog here. The case under review is this component's only
 * state, and it follows the table's items as they change.
 */
import { type ReactElement, useState } from "react";
import type { CaseRow } from "../../../common/components/TableCells/rows";
import type { Id } from "../../../common/records/people/UserRecord";
import { isSameId } from "../../../common/reducers/caseRows";
import { later } from "../../../common/utils/pages/later";
import { useSteadyProps } from "../../../common/utils/screen/useSteadyProps";
import { CaseTable, type CaseTableProps } from "./CaseTable";
import { type NextStep, nextStepOf } from "./nextStepOf";

export { ActionButtonGroup } from "../../../common/components/TableCells/ActionButtonGroup";
export { SyncCell } from "./SyncCell";

const ReviewQuestionsModal = later(
  async () => (await import("../../newVersion/component/ReviewQuestionsModal")).ReviewQuestionsModal,
);

type CallListProps = CaseTableProps & {
  onShowDraftConsultation?: (id: Id) => void;
  onResumeCall?: (call: CaseRow) => void;
  onShowExpiredQuestion?: (questionnaireId: Id | undefined) => void;
  onRetractConsultation?: (id: Id) => void;
};

/** One page of the referrer's cases; a click on a case leads to the step that fits its state. */
export function CallList(props: CallListProps): ReactElement {
  const { onShowDraftConsultation, onResumeCall, onShowExpiredQuestion, onRetractConsultation, ...table } = props;
  const [reviewed, setReviewed] = useState<CaseRow>();
  const refreshed = reviewed && table.items.find((call) => isSameId(call.get("id"), reviewed.get("id")));
  // Setting state while drawing makes React draw again at once with the newer record. The
  // comparison ends the loop, as the next pass finds the same object. If the case has left the
  // page, nothing is found and the dialog keeps the last record it had.
  if (refreshed && refreshed !== reviewed) setReviewed(refreshed);

  const steps: Record<NextStep, (call: CaseRow) => void> = {
    continueDraft: (call) => onShowDraftConsultation?.(call.get("id")),
    dialAgain: (call) => onResumeCall?.(call),
    resendQuestionnaire: (call) => onShowExpiredQuestion?.(call.get("questionnaire")?.get("id")),
    // The record is immutable, so set yields a changed copy: the callback sees the case as read
    // while the row in the items stays untouched.
    readReport: (call) => table.onReadReport?.(call.set("readByRequester", true)),
    review: (call) => setReviewed(call),
  };
  const open = (call: CaseRow): void => {
    // Some states have no step, and a click then does nothing.
    const step = nextStepOf(call);
    if (step) steps[step](call);
  };

  return (
    <>
      <CaseTable {...useSteadyProps({ ...table, onOpen: open })} customNoDataComponent={table.customNoDataComponent} />
      {reviewed && (
        <ReviewQuestionsModal
          consultation={reviewed}
          onHide={() => setReviewed(undefined)}
          dispatch={table.dispatch}
          onRetractConsultation={onRetractConsultation}
          me={table.user}
        />
      )}
    </>
  );
}
