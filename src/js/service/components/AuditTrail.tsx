import { type ReactElement, useState } from "react";
import { AuditTable, type AuditTableProps } from "../../common/components/AuditTable";
import { FilterButton } from "../../common/components/FilteredCases/FilterButton";
import { FilterRow } from "../../common/components/FilteredCases/listBlocks";
import { SearchBlock } from "../../common/components/FilteredCases/SearchBlock";
import { PeriodFilter, type PeriodFilterProps } from "../../practice/containers/PracticeAnalytics/PeriodFilter";
import { thisWeek } from "../../practice/containers/PracticeAnalytics/periods";
import type { AuditFilter } from "../actions/ServiceActions/audits";

type AuditTrailProps = Omit<AuditTableProps, "onFetchAtOffset"> &
  Pick<PeriodFilterProps, "periods"> & {
    title: string;
    /** What actions are found by. */
    searchedBy: string;
    /** The next page is narrowed by what stands in the field, without a search for it. */
    takesTyped?: boolean;
    onFetch: (filter: AuditFilter) => void;
  };

type Search = Omit<AuditFilter, "offset">;

/** Days that nobody has chosen follow the calendar. */
const filterOf = (chosen: Search): Required<Search> => ({
  from: thisWeek.start,
  to: thisWeek.end,
  searchKey: "",
  ...chosen,
});

/** An audit trail with its search, which lasts as long as the trail is on the screen. */
export function AuditTrail(props: AuditTrailProps): ReactElement {
  const { title, searchedBy, periods, takesTyped, onFetch, ...table } = props;
  const [chosen, setChosen] = useState<Search>({});
  const { from, to, searchKey } = filterOf(chosen);

  const search = (changes: Search): void => {
    const changed = { ...chosen, ...changes };
    setChosen(changed);
    onFetch({ offset: 0, ...filterOf(changed) });
  };
  return (
    <>
      <SearchBlock
        title={title}
        searchedBy={searchedBy}
        searchKey={searchKey}
        onSearch={(text) => search({ searchKey: text })}
        onType={(text) => takesTyped && setChosen({ ...chosen, searchKey: text })}
        count={props.audits.get("count")}
      />
      <FilterRow>
        <FilterButton glyph="calendar" label="Filter By date range">
          <PeriodFilter periods={periods} start={from} end={to} onUpdateDateFilter={search} />
        </FilterButton>
      </FilterRow>
      <AuditTable {...table} onFetchAtOffset={(offset) => onFetch({ offset, ...filterOf(chosen) })} />
    </>
  );
}
