/*
 * Builds the row of filter buttons above an inbox list, leaving out those that do not apply to it.
 * Filters that store null for "all" are turned into ticked boxes with ticksOf, and clicks are
 * turned back with selectionOf. The result leaves through onSearch, which looks for cases anew, or
 * through onNarrow, which stays within what was found. Clinicians and services wait for their own
 * load, whereas pathways and outcomes come with the list.
 */
import type { List } from "immutable";
import type { ReactElement } from "react";
import { FilterButton } from "../../../common/components/lists/FilteredCases/FilterButton";
import { Loaded } from "../../../common/components/lists/Loaded";
import type {
  OfferedPathway,
  PracticeInboxFilter,
  PracticeInboxList,
} from "../../../common/records/cases/PracticeInbox";
import type { Id } from "../../../common/records/people/UserRecord";
import type { Load } from "../../../common/reducers/loads";
import { type Persistent, plain } from "../../../common/utils/store/persistent";
import { selectionOf, ticksOf } from "../../../common/utils/store/ticks";
import { inboxPeriod } from "../../../common/utils/times/inboxPeriod";
import type { Choice } from "../../actions/inboxPages";
import type { InboxList } from "../../reducers/practice/inbox";
import { type CheckboxItem, CheckboxList } from "./CheckboxList";
import { byService, CheckboxPathwayList } from "./CheckboxPathwayList";
import { CheckboxUserList, type ListedUser } from "./CheckboxUserList";
import { RecentDaysFilter } from "./RecentDaysFilter";
import { boxesOfTypes, inboxTypeList, typeList, typesOfBoxes } from "./typeList";

/** Whose cases there are, and of which services. */
export type Offered = {
  /**
   * Left out for the deleted list, which has no clinician filter.
   */
  clinicians?: List<ListedUser>;
  services?: List<Persistent<Choice>>;
  /**
   * One load and one retry serve both the clinicians and the services.
   */
  load: Load;
  onRetry: () => void;
};

type InboxFiltersProps = {
  name: PracticeInboxList;
  list: InboxList;
  offered: Offered;
  /** Looks anew: what it finds may be of other pathways. */
  onSearch: (changes: Partial<PracticeInboxFilter>) => void;
  /** Looks within what was found. */
  onNarrow: (changes: Partial<PracticeInboxFilter>) => void;
};

export function InboxFilters({ name, list, offered, onSearch, onNarrow }: InboxFiltersProps): ReactElement {
  const { clinicians, services, load, onRetry } = offered;
  const filter = list.get("filter");
  // Goes to the button as well as to the filter inside it, so both speak of the same days.
  const days = { from: filter.get("from"), to: filter.get("to") };
  const types = filter.get("types").toArray();
  // These ids are the measure of "all". With 1 and 2 offered, clearing 1 selects [2]; ticking it
  // again goes back to no restriction, so a clinician who is added later comes ticked.
  const clinicianIds = clinicians?.toArray().map((clinician) => clinician.get("id")) ?? [];
  // Missing choices become an empty array, which disables the pathway button.
  const pathways = plain<OfferedPathway[]>(list.get("choices")?.get("pathways")) ?? [];
  const pathwayIds = pathways.map(({ pathwayId }) => pathwayId);
  // Missing and empty outcomes alike disable their button.
  const outcomes = list.get("choices")?.get("outcomes");
  // The deleted list goes without clinician and sync status, the awaiting list without outcome and
  // sync status. Services narrow the deleted list but start a new search in the others. For the
  // sync status no tick is sent as null, while two ticks are sent as both values, so here, unlike
  // in the filters with ticksOf, ticking everything is not the same as having no filter.
  return (
    <>
      <FilterButton glyph="calendar" label="Filter By date range" days={days}>
        <RecentDaysFilter unchosen={inboxPeriod(name, filter.get("searchKey"))} {...days} onChoose={onSearch} />
      </FilterButton>
      {name !== "deleted" && (
        <FilterButton glyph="user" label="Filter By clinician">
          <Loaded load={load} what="clinicians" onRetry={onRetry}>
            <CheckboxUserList
              items={clinicians}
              selectItems={ticksOf(clinicianIds, filter.get("clinicians"))}
              onUpdateTypeFilter={(ticks) => onSearch({ clinicians: selectionOf(clinicianIds, ticks) })}
            />
          </Loaded>
        </FilterButton>
      )}
      <FilterButton glyph="edit" label="Filter By type">
        <CheckboxList
          items={name === "inbox" ? inboxTypeList : typeList}
          selectItems={boxesOfTypes(types)}
          onUpdateTypeFilter={(boxes) => onSearch({ types: typesOfBoxes(boxes, types) })}
        />
      </FilterButton>
      <FilterButton glyph="medkit" label="Filter By service">
        <Loaded load={load} what="services" onRetry={onRetry}>
          <SomeOf
            choices={services}
            selected={filter.get("services")}
            onSelect={(selected) => (name === "deleted" ? onNarrow : onSearch)({ services: selected })}
          />
        </Loaded>
      </FilterButton>
      <FilterButton glyph="code-fork" label="Filter By pathway" disabled={pathways.length === 0}>
        <CheckboxPathwayList
          items={byService(pathways)}
          selectItems={ticksOf(pathwayIds, filter.get("pathways"))}
          onUpdateTypeFilter={(ticks) => onNarrow({ pathways: selectionOf(pathwayIds, ticks) })}
        />
      </FilterButton>
      {name !== "awaiting" && (
        <FilterButton glyph="send" label="Filter By outcome" disabled={!outcomes?.size}>
          <SomeOf
            choices={outcomes}
            selected={filter.get("outcomes")}
            onSelect={(selected) => onNarrow({ outcomes: selected })}
          />
        </FilterButton>
      )}
      {name === "inbox" && (
        <FilterButton glyph="cloud-upload" label="Filter By sync status">
          <CheckboxList
            items={SYNC_STATUSES}
            selectItems={filter.get("syncedStatus")?.toArray() ?? []}
            onUpdateTypeFilter={(ticks) => onSearch({ syncedStatus: ticks.length > 0 ? ticks : null })}
          />
        </FilterButton>
      )}
    </>
  );
}

/** As long as none is ticked, there are also cases that never go to a GP system. */
const SYNC_STATUSES: CheckboxItem<"Synced" | "NotSynced">[] = [
  { value: "Synced", label: "Synced to patient record" },
  { value: "NotSynced", label: "Not synced to patient record" },
];

/**
 * Serves both services and outcomes, which alike consist of an id and a name.
 */
type SomeOfProps = {
  choices: List<Persistent<Choice>> | undefined;
  /** Null for all of them. */
  selected: Iterable<Id> | null | undefined;
  /**
   * Receives null when all are ticked, so the caller can store it in the filter as it is.
   */
  onSelect: (selected: Id[] | null) => void;
};

function SomeOf({ choices, selected, onSelect }: SomeOfProps): ReactElement {
  // Choices that have not arrived give an empty list of boxes.
  const items = choices?.toArray().map((choice) => ({ value: choice.get("id"), label: choice.get("name") })) ?? [];
  // ticksOf and selectionOf have to be given the same ids, or "all" would mean something different
  // on the way in and on the way out.
  const ids = items.map(({ value }) => value);
  return (
    <CheckboxList
      items={items}
      selectItems={ticksOf(ids, selected)}
      onUpdateTypeFilter={(ticks) => onSelect(selectionOf(ids, ticks))}
    />
  );
}
