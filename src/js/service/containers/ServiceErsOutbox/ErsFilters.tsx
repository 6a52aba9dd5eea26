/*
 * Draws the row of filter buttons above an e-RS list. What can be ticked comes from the data that
 * was found, and what is ticked comes from the params. Dates and types start a new search through
 * onSearch, whereas clinicians, pathways and outcomes go through onNarrow, as their choices are
 * taken from the results themselves. No choice is kept here; the caller has to pass the new params
 * back.
 */
import type { ReactElement } from "react";
import { FilterButton } from "../../../common/components/lists/FilteredCases/FilterButton";
import type { ErsListFilter } from "../../../common/records/cases/ErsLists";
import type { OfferedPathway } from "../../../common/records/cases/PracticeInbox";
import { type Persistent, plain } from "../../../common/utils/store/persistent";
import { selectionOf, ticksOf } from "../../../common/utils/store/ticks";
import {
  byService,
  CheckboxList,
  CheckboxPathwayList,
  CheckboxUserList,
  DateFilter,
  typeList,
} from "../../../practice/containers/PracticeInbox";
import type { ShownPage } from "../../actions/ServiceActions/ersLists";
import type { ErsListParams } from "../../reducers/service/ersLists";

/**
 * Each filter reports just the fields it has changed.
 */
type Changes = Partial<ErsListFilter>;

type ErsFiltersProps = {
  /**
   * Offers the clinicians, pathways and outcomes to choose from.
   */
  data: Persistent<ShownPage>;
  /**
   * Holds the current choice for every filter.
   */
  params: Persistent<ErsListParams>;
  /** Its cases have left the outbox for good. */
  isSettled: boolean;
  /** Looks anew, with everything ticked. */
  onSearch: (changes: Changes) => void;
  /** Looks within what was found. */
  onNarrow: (changes: Changes) => void;
};

export function ErsFilters({ data, params, isSettled, onSearch, onNarrow }: ErsFiltersProps): ReactElement {
  const raised = { from: params.get("from"), to: params.get("to") };
  // The second range has fields of its own. DateFilter reports from and to for both ranges, so the
  // resolved one is renamed to submitFrom and submitTo; without that it would overwrite the dates
  // raised.
  const resolved = { from: params.get("submitFrom"), to: params.get("submitTo") };
  const clinicians = data.get("clinicians");
  // Made into plain objects because the ids are taken out by destructuring and byService gets an
  // ordinary array. Missing pathways become an empty list.
  const pathways = plain<OfferedPathway[]>(data.get("pathways")) ?? [];
  const outcomes = data.get("outcomes")?.toArray() ?? [];
  // The full list of ids on offer is needed in both directions: ticksOf turns the stored choice
  // into ticks, and selectionOf turns ticks back into what is stored. Both must be given the same
  // list.
  const clinicianIds = clinicians?.toArray().map((clinician) => clinician.get("id")) ?? [];
  const pathwayIds = pathways.map(({ pathwayId }) => pathwayId);
  const outcomeIds = outcomes.map((outcome) => outcome.get("id"));
  // A filter whose options come from the data is disabled while it has none. The types are a fixed
  // list, so that button stays enabled and its ticks are stored as they are.
  return (
    <>
      <FilterButton glyph="calendar" label="Filter by date raised" days={raised}>
        <DateFilter start={raised.from} end={raised.to} onUpdateDateFilter={onSearch} />
      </FilterButton>
      {isSettled && (
        <FilterButton glyph="calendar" label="Filter by resolved date" days={resolved}>
          <DateFilter
            start={resolved.from}
            end={resolved.to}
            onUpdateDateFilter={({ from, to }) => onSearch({ submitFrom: from, submitTo: to })}
          />
        </FilterButton>
      )}
      <FilterButton glyph="user" label="Filter by clinician" disabled={clinicianIds.length === 0}>
        <CheckboxUserList
          items={clinicians}
          selectItems={ticksOf(clinicianIds, params.get("clinicians"))}
          onUpdateTypeFilter={(ticks) => onNarrow({ clinicians: selectionOf(clinicianIds, ticks) })}
        />
      </FilterButton>
      <FilterButton glyph="edit" label="Filter by type">
        <CheckboxList
          items={typeList}
          selectItems={params.get("types").toArray()}
          onUpdateTypeFilter={(types) => onSearch({ types })}
        />
      </FilterButton>
      <FilterButton glyph="code-fork" label="Filter by pathway" disabled={pathwayIds.length === 0}>
        <CheckboxPathwayList
          items={byService(pathways)}
          selectItems={ticksOf(pathwayIds, params.get("pathways"))}
          onUpdateTypeFilter={(ticks) => onNarrow({ pathways: selectionOf(pathwayIds, ticks) })}
        />
      </FilterButton>
      <FilterButton glyph="send" label="Filter by outcome" disabled={outcomeIds.length === 0}>
        <CheckboxList
          items={outcomes.map((outcome) => ({ value: outcome.get("id"), label: outcome.get("name") }))}
          selectItems={ticksOf(outcomeIds, params.get("outcomes"))}
          onUpdateTypeFilter={(ticks) => onNarrow({ outcomes: selectionOf(outcomeIds, ticks) })}
        />
      </FilterButton>
    </>
  );
}
