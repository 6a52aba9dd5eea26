/*
 * Puts the search, the table and the dialog for an opened letter together. The list itself lives
 * in the store: searching and paging dispatch a fetch, and the new page comes back through
 * `store`. Only the letter that is open is kept here.
 */
import { type ReactElement, useState } from "react";
import { UserActions } from "../../../actions/UserActions";
import type { StoreProps } from "../../../immutable-store";
import type { CorrespondenceRecord } from "../../../records/patients/CorrespondenceRecord";
import type { CommonState } from "../../../reducers/CommonState";
import { loadOf } from "../../../reducers/loads";
import type { Letterhead } from "../../../utils/cases/letterhead";
import type { Persistent } from "../../../utils/store/persistent";
import { SearchPanel } from "../../lists/SearchPanel";
import classes from "./Correspondence.module.css";
import { CorrespondenceTable } from "./CorrespondenceTable";
import { LetterModal } from "./LetterModal";

const { FetchCorrespondence } = UserActions.Actions;

/**
 * The table and the dialog import this type from here while this module imports them. With `import
 * type` that circle is gone at run time.
 */
export type SentLetter = Persistent<CorrespondenceRecord>;

type CorrespondenceProps = StoreProps<CommonState> & { sender: Letterhead };

/** The letters and text messages that were sent about patients. */
export function Correspondence({ store, dispatch, sender }: CorrespondenceProps): ReactElement {
  const page = store.get("user").get("correspondence");
  // The whole letter is kept, not its id, so the dialog stays as it is when the page behind it
  // changes. The setter goes to the memoized table directly because its identity never changes.
  const [showLetter, setShowLetter] = useState<SentLetter | null>(null);
  return (
    <div className={classes.list}>
      <SearchPanel
        title="Search correspondences"
        placeholder="NHS number"
        filter={page.get("filter")}
        onFetch={(filter) => dispatch(FetchCorrespondence({ offset: 0, filter }))}
      />
      <CorrespondenceTable
        page={page}
        load={loadOf(store, "correspondence")}
        dispatch={dispatch}
        onOpen={setShowLetter}
      />
      {showLetter && (
        <LetterModal letter={showLetter} sender={sender} dispatch={dispatch} onClose={() => setShowLetter(null)} />
      )}
    </div>
  );
}
