/*
 * Shows the dialogs that ask for a case's next destination: on redirecting it, on an outcome that
 * passes it on, and on adding an addendum. Each has its own holder in the livecall slice and is
 * rendered while that holder contains a case, so the three are independent of each other.
 */
import type { ReactElement } from "react";
import type { StoreProps } from "../../common/immutable-store";
import type { CaseRecord } from "../../common/records/cases/CaseRecord";
import type { Id } from "../../common/records/people/UserRecord";
import { later } from "../../common/utils/pages/later";
import type { Holding } from "../../common/utils/store/holding";
import type { Persistent } from "../../common/utils/store/persistent";
import type { SpecialistState } from "../store";

const AddendumCaseReSelectorModal = later(
  async () => (await import("../components/AddendumCaseReSelectorModal")).AddendumCaseReSelectorModal,
);
const ReassignCaseModal = later(async () => (await import("../components/ReassignCaseModal")).ReassignCaseModal);
const ReassigningOutcomeModal = later(
  async () => (await import("../components/ReassigningOutcomeModal")).ReassigningOutcomeModal,
);

/**
 * Serves as the React key of a dialog. When the id changes from 5 to 6, React discards the dialog
 * together with the answers kept in it and mounts a new one; an updated record with the same id
 * leaves them alone.
 */
const idOf = (question: Holding<{ case: Persistent<CaseRecord> | null }>): Id | undefined =>
  question.get("case")?.get("id");

/** The questions where a case goes on to; each case is asked about afresh. */
export function TargetPickers({ store, dispatch }: StoreProps<SpecialistState>): ReactElement {
  const livecall = store.get("livecall");
  // A holder can exist while its case is null, so the tests below look at the case inside it and
  // not just at the holder.
  const reassigningCase = livecall.get("reassigningCase");
  const reassigningOutcome = livecall.get("reassigningOutcome");
  const addAddendumCase = livecall.get("addAddendumCase");
  return (
    <>
      {reassigningCase?.get("case") && (
        <ReassignCaseModal key={idOf(reassigningCase)} reassigningCase={reassigningCase} dispatch={dispatch} />
      )}
      {reassigningOutcome?.get("case") && (
        <ReassigningOutcomeModal
          key={idOf(reassigningOutcome)}
          reassigningOutcome={reassigningOutcome}
          dispatch={dispatch}
        />
      )}
      {addAddendumCase?.get("case") && (
        <AddendumCaseReSelectorModal
          key={idOf(addAddendumCase)}
          addAddendumCase={addAddendumCase}
          me={store.get("user")}
          dispatch={dispatch}
        />
      )}
    </>
  );
}
