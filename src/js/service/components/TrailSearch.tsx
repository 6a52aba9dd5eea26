import { type ReactElement, type ReactNode, useState } from "react";
import { FilterButton } from "../../common/components/lists/FilteredCases/FilterButton";
import { FilterRow } from "../../common/components/lists/FilteredCases/listBlocks";
import { SearchBlock, type SearchBlockProps } from "../../common/components/lists/FilteredCases/SearchBlock";
import type { TrailFilter } from "../../common/records/cases/AuditRecord";
import { toIsoDate } from "../../common/utils/times/dates";
import { newDays, type Period, thisWeek } from "../../common/utils/times/periods";
import { PeriodFilter, type PeriodFilterProps } from "../../practice/containers/PracticeAnalytics/PeriodFilter";
import { CheckboxUserList, type ListedUser } from "../../practice/containers/PracticeInbox/CheckboxUserList";

export type TrailSearchProps = Pick<PeriodFilterProps, "periods"> &
  Pick<SearchBlockProps, "searchedBy" | "title"> & {
    /** Which days it tells of until others are chosen; this week, where none are given. */
    firstDays?: Pick<TrailFilter, "from" | "to">;
    /** What stands for days that nobody has chosen, and follows the calendar; this week, where none is given. */
    usualPeriod?: Period;
    /** The next page is narrowed by what stands in the field, without a search for it. */
    takesTyped?: boolean;
    /** Whoever may have done something, where the trail can be narrowed to some of them. */
    users?: Iterable<ListedUser>;
    /** One press ticks all of them, or none. */
    ticksAll?: boolean;
    /** What else can be done with the search, beside its days. */
    more?: (search: WholeSearch) => ReactNode;
    onFetch: (filter: TrailFilter) => void;
  };

type Search = Omit<TrailFilter, "offset">;
type Days = Record<"from" | "to", string>;
export type WholeSearch = Required<Omit<Search, "leftOut">>;

/** Over a trail of what people did. The search lasts as long as the trail is on the screen. */
export function TrailSearch(
  props: TrailSearchProps & {
    count: number | null;
    /** The trail's table, which turns its pages within the search. */
    children: (onFetchAtOffset: (offset: number) => void) => ReactNode;
  },
): ReactElement {
  const {
    title,
    searchedBy,
    periods,
    firstDays = {},
    usualPeriod = thisWeek,
    takesTyped,
    users,
    ticksAll = true,
    more,
    count,
    onFetch,
    children,
  } = props;
  const [chosen, setChosen] = useState<Search>(firstDays);
  // The trail stays as it is until both days are whole.
  const [halfTyped, setHalfTyped] = useState<Days>();
  const filterOf = (search: Search) => ({ from: usualPeriod.start, to: usualPeriod.end, searchKey: "", ...search });
  const { from, to, searchKey } = filterOf(chosen);

  const search = (changes: Search): void => {
    const changed = { ...chosen, ...changes };
    setChosen(changed);
    onFetch({ offset: 0, ...filterOf(changed) });
  };
  const chooseDays = (days: Days): void => {
    const isWhole = toIsoDate(days.from) && toIsoDate(days.to);
    setHalfTyped(isWhole ? undefined : days);
    if (isWhole) search(newDays({ from, to }, days));
  };
  const searchText = (text: string): void => {
    const isEmptied = searchKey !== "" && !text;
    // Then it is as it was opened: its first page may tell of more days than a search.
    if (takesTyped && isEmptied) onFetch({ offset: 0, ...chosen, searchKey: text });
    else search({ searchKey: text });
  };
  return (
    <>
      <SearchBlock
        title={title}
        searchedBy={searchedBy}
        searchKey={searchKey}
        onSearch={searchText}
        onType={(text) => takesTyped && setChosen({ ...chosen, searchKey: text })}
        count={count}
      />
      <FilterRow>
        <FilterButton glyph="calendar" label="Filter By date range" days={chosen}>
          <PeriodFilter
            periods={periods}
            start={halfTyped?.from ?? from}
            end={halfTyped?.to ?? to}
            onUpdateDateFilter={chooseDays}
          />
        </FilterButton>
        {users && (
          <FilterButton glyph="user" label="Filter By users">
            <People
              users={[...users]}
              ticksAll={ticksAll}
              leftOut={chosen.leftOut}
              onChange={(leftOut) => search({ leftOut })}
            />
          </FilterButton>
        )}
        {more?.({ from, to, searchKey })}
      </FilterRow>
      {children((offset) => onFetch({ offset, ...filterOf(chosen) }))}
    </>
  );
}

type PeopleProps = {
  users: ListedUser[];
  ticksAll: boolean;
  leftOut: TrailFilter["leftOut"];
  onChange: (leftOut: TrailFilter["leftOut"]) => void;
};

/** Kept are those that are not ticked: whoever joins comes ticked. */
function People({ users, ticksAll, leftOut = [], onChange }: PeopleProps): ReactElement {
  const ids = users.map((user) => user.get("id"));
  return (
    <CheckboxUserList
      title={ticksAll ? `All active clinicians in Vornalix Practice (${users.length})` : null}
      items={users}
      countsNobody
      selectItems={ids.filter((id) => !leftOut.includes(id))}
      onUpdateTypeFilter={(ticked) => onChange(ids.filter((id) => !ticked.includes(id)))}
    />
  );
}
