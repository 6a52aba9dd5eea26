/*
 * Narrows a list of people by text, level, status and, where canPick is set, by person, then hands
 * one page of them to the children function to draw. The filters live in this component's state
 * and the list is worked out again at every render, so changed users show up at once. A changed
 * filter goes back to the first page, and the offset is fitted to the list before it is used.
 */
import type { List } from "immutable";
import { type ReactElement, type ReactNode, useState } from "react";
import { EmptyListNotice } from "../../common/components/lists/EmptyListNotice";
import { FilterButton } from "../../common/components/lists/FilteredCases/FilterButton";
import { FilterRow } from "../../common/components/lists/FilteredCases/listBlocks";
import { SearchBlock } from "../../common/components/lists/FilteredCases/SearchBlock";
import { PageButtons } from "../../common/components/lists/PagedTable/PageButtons";
import type { Id } from "../../common/records/people/UserRecord";
import { fitsSearch } from "../../common/utils/texts/searchText";
import { CheckboxList } from "../containers/PracticeInbox/CheckboxList";
import { CheckboxUserList } from "../containers/PracticeInbox/CheckboxUserList";
import { getPermissionLevelArray, PERMISSION_LEVELS, type PermissionLevel } from "../utils/permissionLevels";
import { getUserStatusArray, type PracticeUser, USER_STATUSES, type UserStatus } from "../utils/userStatus";

const PAGE = 10;

const LEVELS = PERMISSION_LEVELS.map((value) => ({ value, label: value }));
const STATUSES = Object.entries(USER_STATUSES).map(([value, label]) => ({ value: value as UserStatus, label }));

type FilteredPeopleProps = {
  /** In the order in which they are listed. */
  users: List<PracticeUser>;
  searchedBy: string;
  /** Listed at first. */
  statuses: UserStatus[];
  /** They can also be picked one by one. */
  canPick?: boolean;
  empty: string;
  /** Draws a page of them. */
  children: (users: List<PracticeUser>) => ReactNode;
};

/** A practice's people: a search, filters and pages of ten. Whoever has no level is never listed. */
export function FilteredPeople(props: FilteredPeopleProps): ReactElement {
  const { users, searchedBy, canPick, empty, children } = props;
  const [text, setText] = useState("");
  const [levels, setLevels] = useState<PermissionLevel[]>(PERMISSION_LEVELS);
  // The prop counts only at the first render; later changes to it leave the chosen statuses alone.
  const [statuses, setStatuses] = useState(props.statuses);
  // Nobody picked means no narrowing by person.
  const [picked, setPicked] = useState<Id[]>([]);
  // What was asked for, not always what is shown. With 20 chosen and 20 people left, the last page
  // starts at (ceil(20 / 10) - 1) * 10 = 10, so 10 is used; an empty list gives 0.
  const [chosenOffset, setOffset] = useState(0);

  /** Another list is read from its beginning. */
  const anew =
    <Value,>(set: (value: Value) => void) =>
    (value: Value): void => {
      set(value);
      setOffset(0);
    };
  // Clearing the last level is ignored, as with no level chosen nobody could be listed. Statuses
  // can all be cleared, and then the list is empty.
  const chooseLevels = (chosen: PermissionLevel[]): void => {
    if (chosen.length > 0) anew(setLevels)(chosen);
  };

  // A person must pass every filter, but within levels or statuses one match is enough. Somebody
  // without a level fails, because some() on an empty array is false.
  const listed = users.filter(
    (user) =>
      fitsSearch(text, user.get("fullname"), user.get("email")) &&
      getPermissionLevelArray(user).some((level) => levels.includes(level)) &&
      getUserStatusArray(user).some((status) => statuses.includes(status)) &&
      (picked.length === 0 || picked.includes(user.get("id"))),
  );
  // The last page may have gone with the last person on it.
  const offset = Math.min(chosenOffset, Math.max(0, Math.ceil(listed.size / PAGE) - 1) * PAGE);
  // The children function is called only with at least one person; otherwise the notice takes its
  // place, with non-breaking spaces so that its text does not wrap between words.
  return (
    <>
      <SearchBlock
        title="Search users"
        searchedBy={searchedBy}
        searchKey={text}
        onSearch={anew(setText)}
        count={null}
      />
      <FilterRow>
        {canPick && (
          <FilterButton glyph="user" label="Filter by user">
            <CheckboxUserList
              title={`All users (${users.size})`}
              items={users}
              selectItems={picked}
              onUpdateTypeFilter={anew(setPicked)}
            />
          </FilterButton>
        )}
        <FilterButton glyph="filter" label="Filter by permission level">
          <CheckboxList items={LEVELS} selectItems={levels} onUpdateTypeFilter={chooseLevels} />
        </FilterButton>
        <FilterButton glyph="info-circle" label="Filter by Status">
          <CheckboxList items={STATUSES} selectItems={statuses} onUpdateTypeFilter={anew(setStatuses)} />
        </FilterButton>
      </FilterRow>
      {listed.isEmpty() ? (
        <EmptyListNotice glyph="exclamation-circle">{empty.replaceAll(" ", "\u00a0")}</EmptyListNotice>
      ) : (
        children(listed.slice(offset, offset + PAGE))
      )}
      <PageButtons small mostNumbers={10} offset={offset} max={PAGE} count={listed.size} onFetchAtOffset={setOffset} />
    </>
  );
}
