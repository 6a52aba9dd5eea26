/*
 * Feeds the shared audit trail from the store and turns each filter it reports into a fetch. The
 * opening fetch goes through fetchPage as well, so it shares the default period, the page size and
 * the choice of users with the later ones. The trail's onPress dispatches a resend for the id it
 * is given.
 */
import { type ReactElement, useEffect, useEffectEvent } from "react";
import { ToCIntegrationActions } from "../../common/actions/ToCIntegrationActions";
import type { StoreProps } from "../../common/immutable-store";
import type { TrailFilter } from "../../common/records/cases/AuditRecord";
import { loadOf } from "../../common/reducers/loads";
import { last30Days } from "../../common/utils/times/periods";
import { idsWithout } from "../../common/utils/times/trailFilter";
import type { ListedUser } from "../../practice/containers/PracticeInbox/CheckboxUserList";
import { ExportButton } from "../../service/components/ExportButton";
import { VornalixAdminActions } from "../actions/VornalixAdminActions";
import type { AdminPageState } from "../store";
import { SystemAuditTrail } from "./SystemAuditTrail";

const { FetchSystemTocAuditRecord } = ToCIntegrationActions.Actions;
const { ResendMeshMessage } = VornalixAdminActions.Actions;

const PAGE_SIZE = 10;

type SystemToCAuditRecordsProps = StoreProps<AdminPageState> & {
  /** Whose messages the trail can be narrowed to. */
  users?: Iterable<ListedUser>;
};

/** The reports that went to practices over MESH. */
export function SystemToCAuditRecords({ store, dispatch, users }: SystemToCAuditRecordsProps): ReactElement {
  // The order of the spread decides who wins: from, to and searchKey yield to the filter, while
  // max and userIds come after it and cannot be overridden by it.
  function fetchPage({ leftOut = [], ...filter }: TrailFilter): void {
    const { start: from, end: to } = last30Days;
    // Without users this is undefined, and spreading it adds no userIds. With users 5 and 6 both
    // left out the list is empty, and is still sent.
    const people = users && { userIds: idsWithout(users, leftOut) };
    dispatch(FetchSystemTocAuditRecord({ from, to, searchKey: "", ...filter, max: PAGE_SIZE, ...people }));
  }
  // An effect event reads the latest props without being a dependency, so the effect belongs to
  // mounting alone and a new users list does not fetch by itself.
  const open = useEffectEvent(() => fetchPage({ offset: 0 }));
  useEffect(() => open(), []);
  return (
    <SystemAuditTrail
      audits={store.get("ToCIntegrationConfig").get("audits")}
      load={loadOf(store, "tocAudits")}
      searchedBy="Search by username, email, or event keywords"
      usualPeriod={last30Days}
      users={users ?? []}
      hiddenCase
      more={() => <ExportButton />}
      onPress={(id) => dispatch(ResendMeshMessage({ id }))}
      onFetch={fetchPage}
    />
  );
}
