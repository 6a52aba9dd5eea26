/*
 * Shows the audit trail of what the practice's people did. On mount it asks for the entries from
 * offset 0, and the trail then draws the entries and load state that the store holds. Later
 * requests start in the trail's onFetch, which hands its filter to the same action.
 */
import type { List } from "immutable";
import { type ReactElement, useEffect } from "react";
import type { StoreProps } from "../../common/immutable-store";
import { loadOf } from "../../common/reducers/loads";
import { auditPeriods } from "../../common/utils/times/periods";
import { AuditTrail } from "../../service/components/AuditTrail";
import { PracticeActions } from "../actions/PracticeActions";
import type { PracticePageState } from "../store";
import type { PracticeUser } from "../utils/userStatus";

const { FetchPracticeManagerAudit } = PracticeActions.Actions;

type PracticeManagerAuditProps = StoreProps<PracticePageState> & { people: List<PracticeUser> };

/** What the practice's people did. */
export function PracticeManagerAudit({ store, dispatch, people }: PracticeManagerAuditProps): ReactElement {
  useEffect(() => {
    // Only an offset is sent, so the first list is unfiltered. The effect depends on dispatch
    // alone: a new store or new people draw again without fetching again.
    dispatch(FetchPracticeManagerAudit({ offset: 0 }));
  }, [dispatch]);
  return (
    <AuditTrail
      audits={store.get("practice").get("managerAudits")}
      load={loadOf(store, "managerAudits")}
      user={store.get("user")}
      title="Search actions"
      searchedBy="Search by username, caseId, email, or event keywords"
      periods={auditPeriods}
      users={people}
      opensWhole
      onFetch={(filter) => dispatch(FetchPracticeManagerAudit(filter))}
    />
  );
}
