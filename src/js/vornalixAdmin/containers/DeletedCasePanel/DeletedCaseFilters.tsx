/*
 * Draws the filter buttons above the deleted cases and reports each choice to the panel without
 * keeping any itself. Days and types belong to the panel's search and go through `onSearch`;
 * services, outcomes and pathways are ids kept in the store and go through `onNarrow`. What can be
 * ticked for these three comes with the fetched page.
 */
import type { ReactElement } from "react";
import { FilterButton } from "../../../common/components/lists/FilteredCases/FilterButton";
import type { Id } from "../../../common/records/people/UserRecord";
import { type Persistent, plain } from "../../../common/utils/store/persistent";
import { selectionOf, ticksOf } from "../../../common/utils/store/ticks";
import { inboxPeriod } from "../../../common/utils/times/inboxPeriod";
import { anyTime, auditPeriods } from "../../../common/utils/times/periods";
import { CheckboxList } from "../../../practice/containers/PracticeInbox/CheckboxList";
import { RecentDaysFilter } from "../../../practice/containers/PracticeInbox/RecentDaysFilter";
import { typeList } from "../../../practice/containers/PracticeInbox/typeList";
import type { DeletedCaseFilter, DeletedCasePage } from "../../reducers/vornalixAdmin";
import type { Search } from ".";

type DeletedCaseFiltersProps = {
  /**
   * Days may be missing here, in which case the period marked as unchosen applies.
   */
  search: Search;
  /** With what the deleted cases can be narrowed to. */
  choices: Persistent<DeletedCasePage>;
  /**
   * The ids chosen so far, under the same field names that `onNarrow` takes.
   */
  selected: Persistent<DeletedCaseFilter>;
  /**
   * Takes just the fields that change; the panel merges them into the search.
   */
  onSearch: (changes: Partial<Search>) => void;
  onNarrow: (field: keyof DeletedCaseFilter, value: Id[] | null) => void;
};

/**
 * Any time is offered as well, since it is the period in force once a text is searched for without
 * chosen days.
 */
const PERIODS = [...auditPeriods, anyTime];

/**
 * `as const` keeps the names as literals, so that `field` fits the filter's keys and `choices`
 * picks the matching type from the page.
 */
const NARROWED = [
  { field: "selectedServicesIds", choices: "filterServices", glyph: "medkit", label: "Filter By service" },
  { field: "selectedOutcomeIds", choices: "filterOutcomes", glyph: "send", label: "Filter By outcome" },
  { field: "selectedPathwayIds", choices: "filterPathways", glyph: "code-fork", label: "Filter By pathway" },
] as const;

export function DeletedCaseFilters(props: DeletedCaseFiltersProps): ReactElement {
  const { search, choices, selected, onSearch, onNarrow } = props;
  return (
    <>
      <FilterButton glyph="calendar" label="Filter By date range" days={search}>
        <RecentDaysFilter
          periods={PERIODS}
          unchosen={inboxPeriod("deleted", search.searchKey)}
          from={search.from}
          to={search.to}
          onChoose={onSearch}
        />
      </FilterButton>
      <FilterButton glyph="edit" label="Filter By type">
        <CheckboxList items={typeList} selectItems={search.types} onUpdateTypeFilter={(types) => onSearch({ types })} />
      </FilterButton>
      {NARROWED.map(({ field, choices: name, glyph, label }) => {
        const items = plain<DeletedCasePage[typeof name]>(choices.get(name));
        // Ticks are worked out against all ids on offer. With 31 and 32 both ticked, unticking 32
        // hands on a selection of 31.
        const ids = items.map(({ value }) => value);
        return (
          <FilterButton key={field} glyph={glyph} label={label}>
            <CheckboxList
              items={items}
              selectItems={ticksOf(ids, selected.get(field))}
              onUpdateTypeFilter={(ticks) => onNarrow(field, selectionOf(ids, ticks))}
            />
          </FilterButton>
        );
      })}
    </>
  );
}
