import { Button } from "antd";
import type { ReactElement, ReactNode } from "react";
import { PopoverButton } from "../../../common/components/PopoverButton";
import { trackEvent } from "../../../common/mixpanel";
import { CheckboxList, CheckboxUserList, DateFilter, FilterRow } from "../../../practice/containers/PracticeInbox";
import type { BookStatus } from "../../reducers/dashboard/DashboardState";
import classes from "./IntermediateServiceDashboard.module.css";
import type { TabBodyProps } from "./TabBody";

const BOOK_STATUSES: { value: BookStatus; label: string }[] = [
  { value: "booked", label: "Booked" },
  { value: "notBooked", label: "Not booked" },
];

const ORDERS = [
  { sortByUrgent: false, label: "Oldest cases first" },
  { sortByUrgent: true, label: "Urgent cases first" },
];

export function Filters({ data, service, isCompleted, onSearch, onNarrow }: TabBodyProps): ReactElement {
  const members = data.get("specialists")?.toArray() ?? [];
  const pathways = data.get("pathwayAndTriageHubs")?.toJS() ?? [];
  const outcomes = data.get("outcomes")?.toJS() ?? [];

  const showStatuses = (bookStatuses: BookStatus[]): void => {
    const [only, other] = bookStatuses;
    onSearch({ bookStatuses, isBooking: only && !other ? only === "booked" : null });
  };
  const sort = ({ sortByUrgent, label }: (typeof ORDERS)[number]): void => {
    onSearch({ sortByUrgent });
    trackEvent(`Click ${label}`);
  };

  return (
    <FilterRow className={classes.filters}>
      <Filter glyph="calendar" label="Filter by referrer send date">
        <DateFilter start={data.get("from")} end={data.get("to")} onUpdateDateFilter={onSearch} />
      </Filter>
      <Filter glyph="check-square-o" label="Filter by appointment status">
        <CheckboxList
          items={BOOK_STATUSES}
          selectItems={data.get("bookStatuses").toArray()}
          onUpdateTypeFilter={showStatuses}
        />
      </Filter>
      <Filter glyph="user" label="Filter by assignee">
        <CheckboxUserList
          title={`All members of ${service.get("name")}`}
          items={members}
          selectItems={data.get("selectedSpecialistIds")?.toArray() ?? members.map((member) => member.get("id"))}
          onUpdateTypeFilter={(selectedSpecialistIds) => onNarrow({ selectedSpecialistIds })}
        />
      </Filter>
      <Filter glyph="code-fork" label="Filter by pathway">
        <CheckboxList
          items={pathways}
          selectItems={data.get("selectedPathwayIds")?.toArray() ?? pathways.map(({ value }) => value)}
          onUpdateTypeFilter={(selectedPathwayIds) => onNarrow({ selectedPathwayIds })}
        />
      </Filter>
      {isCompleted ? (
        <Filter glyph="file-text-o" label="Filter by outcome">
          <CheckboxList
            items={outcomes}
            selectItems={data.get("selectedOutcomeIds")?.toArray() ?? outcomes.map(({ value }) => value)}
            onUpdateTypeFilter={(selectedOutcomeIds) => onNarrow({ selectedOutcomeIds })}
          />
        </Filter>
      ) : (
        <div className={classes.orders}>
          {ORDERS.map((order) => {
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
    </FilterRow>
  );
}

type FilterProps = { glyph: string; label: string; children: ReactNode };

function Filter({ glyph, label, children }: FilterProps): ReactElement {
  return (
    <PopoverButton
      type="text"
      placement="bottomLeft"
      icon={<i className={`fa fa-${glyph}`} aria-hidden="true" />}
      panel={() => children}
    >
      {label}
    </PopoverButton>
  );
}
