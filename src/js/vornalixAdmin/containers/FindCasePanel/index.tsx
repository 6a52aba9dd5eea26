/*
 * Finds a case by its number and shows its details beside its audit trail. The typed number and
 * whether the case is open for viewing are local; the result comes back through the store as
 * `foundCase`, holding either a case or a message. A deleted case is reported like a failed
 * search, with an alert and no details.
 */
import { Button } from "antd";
import { type FormEvent, type ReactElement, useMemo, useState } from "react";
import { LabelledField } from "../../../common/components/controls/LabelledField";
import { TextBox } from "../../../common/components/controls/TextBox";
import { SearchWell } from "../../../common/components/lists/SearchWell";
import type { StoreProps } from "../../../common/immutable-store";
import type { CaseListEntry } from "../../../common/records/cases/CaseRecord";
import { loadOf } from "../../../common/reducers/loads";
import { plain } from "../../../common/utils/store/persistent";
import { ReviewQuestionsModal } from "../../../doctor/newVersion/component/ReviewQuestionsModal";
import { VornalixAdminActions } from "../../actions/VornalixAdminActions";
import { NO_AUDITS } from "../../reducers/vornalixAdmin";
import type { AdminPageState } from "../../store";
import { CaseAudit } from "./CaseAudit";
import { CaseDetails } from "./CaseDetails";
import classes from "./FindCasePanel.module.css";

/** Where any case is found by its number. */
export function FindCasePanel({ store, dispatch }: StoreProps<AdminPageState>): ReactElement {
  const [searchId, setSearchId] = useState("");
  // Set by the button in the details and cleared when the dialog is hidden.
  const [isViewed, setIsViewed] = useState(false);
  const [found, user] = [store.get("vornalixAdmin").get("foundCase"), store.get("user")];
  const opened = found?.get("call");
  // Converted once for each found case, so that the children get the same object on every render.
  // The dialog takes the persistent `opened` instead.
  const call = useMemo(() => plain<CaseListEntry>(opened), [opened]);

  function search(event: FormEvent): void {
    // Keeps the browser from submitting the form itself, which would load the page anew and lose
    // the state.
    event.preventDefault();
    const id = searchId.trim();
    // Spaces around the number are dropped, so " 12 " looks for 12. Blank text does nothing, in
    // line with the disabled button.
    if (id) dispatch(VornalixAdminActions.Actions.FindCaseById(id));
  }
  // Before the first search `found` is empty and neither alert nor details appear. The key on
  // `CaseAudit` mounts it afresh for another case, which is needed because it works out its first
  // days just once.
  return (
    <>
      <SearchWell>
        <form onSubmit={search}>
          <LabelledField label="Find case by ID" required>
            {(id) => (
              <div className={classes.search}>
                <TextBox
                  id={id}
                  type="search"
                  placeholder="Enter case ID"
                  value={searchId}
                  onChange={({ target }) => setSearchId(target.value)}
                />
                <Button type="primary" htmlType="submit" disabled={!searchId.trim()}>
                  Search
                </Button>
              </div>
            )}
          </LabelledField>
        </form>
      </SearchWell>
      {found && (!call || call.deleted) && (
        <p role="alert" className={classes.none}>
          {call ? `Case ${call.id} has been deleted` : found.get("message")}
        </p>
      )}
      {call && !call.deleted && (
        <div className={classes.found}>
          <CaseDetails call={call} onView={() => setIsViewed(true)} />
          <div>
            <CaseAudit
              key={call.id}
              call={call}
              user={user}
              audits={found?.get("audits") ?? NO_AUDITS}
              load={loadOf(store, "foundCaseAudits")}
              dispatch={dispatch}
            />
          </div>
        </div>
      )}
      {opened && isViewed && (
        <ReviewQuestionsModal consultation={opened} me={user} dispatch={dispatch} onHide={() => setIsViewed(false)} />
      )}
    </>
  );
}
