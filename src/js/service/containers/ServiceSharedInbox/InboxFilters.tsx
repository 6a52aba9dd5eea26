/*
 * Draws the filter buttons above a list of cases and turns each choice into a partial change of
 * that list's filter. Nothing is stored here: the values in force are read from the list, and a
 * change goes to one of two callbacks, depending on whether it calls for a new search or narrows
 * what was found. Lists of checkboxes share one component, which refuses an empty selection before
 * a callback is reached.
 */
import type { ReactElement } from "react";
import { UIActions } from "../../../common/actions/UIActions";
import { FilterButton } from "../../../common/components/lists/FilteredCases/FilterButton";
import type { InboxListFilter } from "../../../common/records/cases/ServiceInbox";
import type { Id } from "../../../common/records/people/UserRecord";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { selectionOf, ticksOf } from "../../../common/utils/store/ticks";
import { inboxPeriod } from "../../../common/utils/times/inboxPeriod";
import { type CheckboxItem, CheckboxList, RecentDaysFilter } from "../../../practice/containers/PracticeInbox";
import type { InboxList } from "../../reducers/service/inbox";
import type { Destination } from "../../utils/destinations";
import { ersStatusList, typeList } from "./choices";
import { NumberRangeFilter } from "./NumberRangeFilter";
import { SelectDropdown } from "./SelectDropdown";
import classes from "./ServiceSharedInbox.module.css";

/**
 * Holds just the fields that change; what is left out is not mentioned in the request.
 */
export type FilterChanges = Partial<InboxListFilter>;

type InboxFiltersProps = {
  list: InboxList;
  specialists: Destination[];
  /** Looks anew: what it finds may be of other pathways. */
  onSearch: (changes: FilterChanges) => void;
  /** Looks within what was found. */
  onNarrow: (changes: FilterChanges) => void;
  /**
   * Needed for the message that at least one box has to stay ticked.
   */
  dispatch: Dispatch;
};

/**
 * Which buttons appear depends on the list type. All lists have dates and pathways. The shared
 * inbox adds type, hours since submission and sorting; the worklist has these and the specialist
 * as well; the e-RS list has its status in place of the type; the completed list adds the type
 * alone.
 */
export function InboxFilters({ list, specialists, onSearch, onNarrow, dispatch }: InboxFiltersProps): ReactElement {
  const filter = list.get("filter");
  const days = { from: filter.get("from"), to: filter.get("to") };
  const listType = filter.get("listType");
  // The pathways on offer come with the list's answer, not from the filter, so they can change
  // with each fetch.
  const pathways = list.get("pathways").toArray();
  // The label falls back to the destination's own name when there is no person or the person has
  // no full name.
  const people = specialists.map(({ id, name, person }) => ({ value: id, label: person?.get("fullname") || name }));
  return (
    <>
      <FilterButton glyph="calendar" label="Filter By date range" days={days}>
        <RecentDaysFilter unchosen={inboxPeriod(listType, filter.get("searchKey"))} {...days} onChoose={onSearch} />
      </FilterButton>
      {listType !== "ers" && (
        <FilterButton glyph="edit" label="Filter By type">
          <SomeOf
            items={typeList}
            selected={filter.get("types")}
            onSelect={(types) => onSearch({ types })}
            dispatch={dispatch}
          />
        </FilterButton>
      )}
      <FilterButton glyph="code-fork" label="Filter By pathway">
        <SomeOf
          items={pathways.map((pathway) => ({ value: pathway.get("id"), label: pathway.get("name") }))}
          selected={filter.get("selectedPathwayIds")}
          onSelect={(ticks, offered) => onNarrow({ selectedPathwayIds: selectionOf(offered, ticks) })}
          dispatch={dispatch}
        />
      </FilterButton>
      {listType !== "completed" && (
        <FilterButton glyph="clock-o" label="Filter By time since submission">
          <NumberRangeFilter
            start={filter.get("submissionStart")}
            end={filter.get("submissionEnd")}
            onUpdateFilter={({ start, end }) => onSearch({ submissionStart: start, submissionEnd: end })}
          />
        </FilterButton>
      )}
      {listType === "worklist" && (
        <FilterButton glyph="user" label="Filter By specialist">
          <SomeOf
            items={people}
            selected={filter.get("selectedSpecialistIds")}
            onSelect={(ticks, offered) => onNarrow({ selectedSpecialistIds: selectionOf(offered, ticks) })}
            dispatch={dispatch}
          />
        </FilterButton>
      )}
      {listType === "ers" && (
        <FilterButton glyph="paper-plane-o" label="Filter By e-RS status">
          <SomeOf
            items={ersStatusList}
            selected={filter.get("ersStatuses")}
            onSelect={(ersStatuses) => onSearch({ ersStatuses })}
            dispatch={dispatch}
          />
        </FilterButton>
      )}
      {listType !== "completed" && (
        <div className={classes.orders}>
          <SelectDropdown sortBy={filter.get("sortBy")} onUpdateFilter={onNarrow} />
        </div>
      )}
    </>
  );
}

type SomeOfProps<Value extends Id> = {
  items: CheckboxItem<Value>[];
  /** Null for all of them. */
  selected: Iterable<Value> | null | undefined;
  /**
   * Also gets the values on offer, so that the caller can tell "all ticked" from a partial choice.
   * Pathways and specialists use this to store null for all, which then covers values that come on
   * offer later; types and e-RS statuses pass the ticks on as they are.
   */
  onSelect: (ticks: Value[], offered: Value[]) => void;
  dispatch: Dispatch;
};

/** Boxes of which one has to stay ticked. */
function SomeOf<Value extends Id>({ items, selected, onSelect, dispatch }: SomeOfProps<Value>): ReactElement {
  const offered = items.map(({ value }) => value);
  // Unticking the last box yields an empty array. That is not passed on but answered with a
  // message, so the filter keeps its last value: with just 2 ticked, a click on 2 leaves the
  // selection at 2.
  const take = (ticks: Value[]): void => {
    if (ticks.length > 0) onSelect(ticks, offered);
    else {
      const message = "Please select at least one item";
      dispatch(UIActions.Actions.ShowConfirmation({ message, okLabel: "OK", hideCancel: true }));
    }
  };
  // The ticks are worked out from the stored selection and the current offer, which is how null
  // becomes a tick in each box.
  return <CheckboxList items={items} selectItems={ticksOf(offered, selected)} onUpdateTypeFilter={take} />;
}
