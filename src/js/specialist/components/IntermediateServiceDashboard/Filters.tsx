/*
 * Offers the filters of one tab and turns each choice into a change of that tab's state. Dates,
 * appointment statuses and the sort order go to `onSearch`, while assignees, pathways and outcomes
 * go to `onNarrow`, which works within the cases already found. What is ticked is read back from
 * `data`, so nothing is held here. A completed tab gets the outcome filter in place of the two
 * sort buttons.
 */
import { Button } from "antd";
import type { ReactElement } from "react";
import { FilterButton } from "../../../common/components/lists/FilteredCases/FilterButton";
import { trackEvent } from "../../../common/mixpanel";
import { CheckboxList, CheckboxUserList, DateFilter } from "../../../practice/containers/PracticeInbox";
import type { BookStatus } from "../../reducers/dashboard/DashboardState";
import classes from "./IntermediateServiceDashboard.module.css";
import type { TabBodyProps } from "./TabBody";

const BOOK_STATUSES: { value: BookStatus; label: string }[] = [
  { value: "booked", label: "Booked" },
  { value: "notBooked", label: "Not booked" },
];

/**
 * The label serves as the button's text, its key and the name in the tracked event, so rewording
 * one also changes what is tracked.
 */
const ORDERS = [
  { sortByUrgent: false, label: "Oldest cases first" },
  { sortByUrgent: true, label: "Urgent cases first" },
];

export function Filters({ data, service, isCompleted, onSearch, onNarrow }: TabBodyProps): ReactElement {
  const [from, to] = [data.get("from"), data.get("to")];
  // The choices come with the tab's data and may be absent, which gives an empty list. Further
  // down, a selection that is absent shows every choice as ticked, whereas an empty selection
  // shows none: `??` replaces only null and undefined.
  const members = data.get("specialists")?.toArray() ?? [];
  const pathways = data.get("pathwayAndTriageHubs")?.toJS() ?? [];
  const outcomes = data.get("outcomes")?.toJS() ?? [];

  // Keeps the ticked boxes and the flag derived from them in one change, so that the two cannot
  // disagree.
  const showStatuses = (bookStatuses: BookStatus[]): void => {
    const [only, other] = bookStatuses;
    // Only a single tick restricts the search: `["booked"]` gives true and `["notBooked"]` false.
    // Both ticked, or none, give null.
    onSearch({ bookStatuses, isBooking: only && !other ? only === "booked" : null });
  };
  const sort = ({ sortByUrgent, label }: (typeof ORDERS)[number]): void => {
    // Another order is a new search, not a rearrangement of the rows on the page.
    onSearch({ sortByUrgent });
    trackEvent(`Click ${label}`);
  };

  return (
    <>
      <FilterButton glyph="calendar" label="Filter by referrer send date" days={{ from, to }}>
        <DateFilter start={from} end={to} onUpdateDateFilter={onSearch} />
      </FilterButton>
      <FilterButton glyph="check-square-o" label="Filter by appointment status">
        <CheckboxList
          items={BOOK_STATUSES}
          selectItems={data.get("bookStatuses").toArray()}
          onUpdateTypeFilter={showStatuses}
        />
      </FilterButton>
      <FilterButton glyph="user" label="Filter by assignee">
        <CheckboxUserList
          title={`All members of ${service.get("name")}`}
          items={members}
          selectItems={data.get("selectedSpecialistIds")?.toArray() ?? members.map((member) => member.get("id"))}
          onUpdateTypeFilter={(selectedSpecialistIds) => onNarrow({ selectedSpecialistIds })}
        />
      </FilterButton>
      <FilterButton glyph="code-fork" label="Filter by pathway">
        <CheckboxList
          items={pathways}
          selectItems={data.get("selectedPathwayIds")?.toArray() ?? pathways.map(({ value }) => value)}
          onUpdateTypeFilter={(selectedPathwayIds) => onNarrow({ selectedPathwayIds })}
        />
      </FilterButton>
      {isCompleted ? (
        <FilterButton glyph="file-text-o" label="Filter by outcome">
          <CheckboxList
            items={outcomes}
            selectItems={data.get("selectedOutcomeIds")?.toArray() ?? outcomes.map(({ value }) => value)}
            onUpdateTypeFilter={(selectedOutcomeIds) => onNarrow({ selectedOutcomeIds })}
          />
        </FilterButton>
      ) : (
        <div className={classes.orders}>
          {ORDERS.map((order) => {
            // Strict comparison: as long as the tab's `sortByUrgent` is neither true nor false,
            // neither button is shown as pressed.
            const isChosen = order.sortByUrgent === data.get("sortByUrgent");
            return (
              <Button
                key={order.label}
                size="small"
                type={isChosen ? "primary" : "default"}
                aria-pressed={isChosen}
                onClick={() => sort(order)}
              >
                {order.label}
              </Button>
            );
          })}
        </div>
      )}
    </>
  );
}
