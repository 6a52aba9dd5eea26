/*
 * Lists a practice's people in a table whose columns are built for this practice and this
 * signed-in user. The people are sorted first, then FilteredPeople narrows them by search and
 * status and passes the remaining rows to CaseTable through its child function. The practice, the
 * write permission and dispatch reach the cells through the columns.
 */
import type { List } from "immutable";
import { memo, type ReactElement, useMemo } from "react";
import { CaseTable } from "../../../common/components/lists/FilteredCases/CaseTable";
import type { Id } from "../../../common/records/people/UserRecord";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { FilteredPeople } from "../../components/FilteredPeople";
import { sortPeople } from "../../utils/sortPeople";
import type { PracticeUser } from "../../utils/userStatus";
import { columnsFor } from "./columns";
import classes from "./PracticePermissionsContainer.module.css";

type PracticePermissionsContainerProps = {
  users: List<PracticeUser>;
  practiceId: Id;
  /** The signed-in user may change people. */
  canWrite: boolean;
  dispatch: Dispatch;
};

/** What each of the practice's people is, may do and hears of. A `memo`: most actions of the page change none of them. */
export const PracticePermissionsContainer = memo(function PracticePermissionsContainer(
  props: PracticePermissionsContainerProps,
): ReactElement {
  const { users, practiceId, canWrite, dispatch } = props;
  const sorted = useMemo(() => sortPeople(users), [users]);
  // Like the sorted list, the columns stay the same object until an input changes, so a render for
  // another reason gives the table no new definitions. A value that columnsFor comes to need must
  // join this list too, or cells would keep the old one.
  const columns = useMemo(() => columnsFor({ practiceId, canWrite, dispatch }), [practiceId, canWrite, dispatch]);
  return (
    <div className={classes.grid}>
      <FilteredPeople
        users={sorted}
        searchedBy="Search user name, email"
        statuses={["NoStatus", "Unverified", "Locked"]}
        canPick
        empty="No users in this GP practice"
      >
        {(rows) => <CaseTable columns={columns} rows={[...rows]} />}
      </FilteredPeople>
    </div>
  );
});
