/*
 * Puts together the clinician's list of video consultations: search, table, notes dialog and the
 * way back into running ones. The page of rows, its filter and the opened file come from the store
 * and change through dispatched actions. Which consultation is open is kept only here: the table
 * sets it, and the dialog clears it.
 */
import { type ReactElement, useState } from "react";
import { flushSync } from "react-dom";
import { UserActions } from "../../../actions/UserActions";
import type { StoreProps } from "../../../immutable-store";
import type { VirtualConsultation } from "../../../records/patients/PatientInteraction";
import type { CommonState } from "../../../reducers/CommonState";
import { loadOf } from "../../../reducers/loads";
import type { Persistent } from "../../../utils/store/persistent";
import { SearchPanel } from "../../lists/SearchPanel";
import { ConsultationTable } from "./ConsultationTable";
import { NotesModal } from "./NotesModal";
import { VirtualConsultationHistory } from "./VirtualConsultationHistory";
import classes from "./VirtualConsultations.module.css";

const { CreateVirtualConsultationNotes, FetchVirtualConsultations } = UserActions.Actions;

export type ConsultationRow = Persistent<VirtualConsultation>;

/** The clinician's video consultations with patients. */
export function VirtualConsultations({ store, dispatch }: StoreProps<CommonState>): ReactElement {
  const user = store.get("user");
  const page = user.get("virtualConsultations");
  // Holds the record as it was when its row was clicked, so fetching another page neither closes
  // the dialog nor changes it.
  const [showNotes, setShowNotes] = useState<ConsultationRow | null>(null);

  function addNote(): void {
    // The question for the note is a dialog of its own.
    flushSync(() => setShowNotes(null));
    // Still the consultation of this render: clearing the state above does not change the
    // variable, so the action gets its item after the dialog has gone.
    if (showNotes) dispatch(CreateVirtualConsultationNotes({ item: showNotes }));
  }
  // A new search starts at offset 0, as the page shown before may lie beyond the end of a shorter
  // result.
  return (
    <div className={classes.list}>
      <VirtualConsultationHistory />
      <SearchPanel
        title="Search virtual consultations"
        placeholder="NHS number"
        filter={page.get("filter")}
        onFetch={(filter) => dispatch(FetchVirtualConsultations({ offset: 0, filter }))}
      />
      <ConsultationTable
        page={page}
        load={loadOf(store, "virtualConsultations")}
        dispatch={dispatch}
        onOpen={setShowNotes}
      />
      {showNotes && (
        <NotesModal
          consultation={showNotes}
          opened={user.get("videoConsultationFolder")}
          dispatch={dispatch}
          onClose={() => setShowNotes(null)}
          onAddNote={addNote}
        />
      )}
    </div>
  );
}
