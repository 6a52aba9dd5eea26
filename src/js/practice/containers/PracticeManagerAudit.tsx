import { type ReactElement, useEffect } from "react";
import type { StoreProps } from "../../common/immutable-store";
import { loadOf } from "../../common/reducers/loads";
import { AuditTrail } from "../../service/components/AuditTrail";
import { PracticeActions } from "../actions/PracticeActions";
import type { PracticePageState } from "../store";
import { peopleOf } from "../utils/peopleOf";
import { auditPeriods } from "./PracticeAnalytics/periods";

const { FetchPracticeManagerAudit } = PracticeActions.Actions;

/** What the practice's people did. */
export function PracticeManagerAudit({ store, dispatch }: StoreProps<PracticePageState>): ReactElement {
  useEffect(() => {
    dispatch(FetchPracticeManagerAudit({ offset: 0 }));
  }, [dispatch]);
  const practice = store.get("practice").get("selected");
  return (
    <AuditTrail
      audits={store.get("practice").get("managerAudits")}
      load={loadOf(store, "managerAudits")}
      user={store.get("user")}
      title="Search actions"
      searchedBy="Search by username, caseId, email, or event keywords"
      periods={auditPeriods}
      users={practice ? peopleOf(practice) : []}
      onFetch={(filter) => dispatch(FetchPracticeManagerAudit(filter))}
    />
  );
}
