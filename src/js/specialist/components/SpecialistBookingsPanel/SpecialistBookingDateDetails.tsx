/*
 * Lays a day's bookings out on a grid. `dayRows` turns them into an ordered list of gaps, plain
 * times and bookings, and each entry's position in that list becomes its grid line. A click on a
 * booked row puts its referrer into the state held here, which shows one profile dialog for the
 * whole day; the open button inside the row goes to the caller instead.
 */
import { type CSSProperties, type ReactElement, useState } from "react";
import { PersonProfile } from "../../../common/components/PersonProfile";
import type { BookingEntry } from "../../../common/records/calls/BookingEntry";
import type { CasePerson } from "../../../common/records/cases/CaseRecord";
import { styled } from "../../../common/utils/screen/styled";
import { persist } from "../../../common/utils/store/persistent";
import { formatTimeString } from "../../../common/utils/times/formatTimeString";
import { BookingComponent, type BookingToOpen } from "./BookingComponent";
import { type DayRow, dayRows } from "./dayRows";
import classes from "./SpecialistBookingDateDetails.module.css";

type SpecialistBookingDateDetailsProps = {
  bookingDetails: BookingEntry[];
  onOpenBooking: (record: BookingToOpen) => void;
};

/** The bookings of a day on their places between its hours. */
export function SpecialistBookingDateDetails({
  bookingDetails,
  onOpenBooking,
}: SpecialistBookingDateDetailsProps): ReactElement {
  // Null means that no dialog is rendered at all.
  const [person, setPerson] = useState<CasePerson | null>(null);
  return (
    <>
      <div className={classes.day}>
        {dayRows(bookingDetails).map((row, index) => (
          <Row
            key={`${row.kind} ${row.minute}`}
            row={row}
            line={index + 1}
            onOpenBooking={onOpenBooking}
            onShowPerson={setPerson}
          />
        ))}
      </div>
      {person && <PersonProfile person={persist({ ...person })} show onHide={() => setPerson(null)} />}
    </>
  );
}

const BookedRow = styled("div", classes.booked);
const Block = styled("div", classes.block);

type RowProps = Pick<SpecialistBookingDateDetailsProps, "onOpenBooking"> & {
  row: DayRow<BookingEntry>;
  line: number;
  onShowPerson: (person: CasePerson | null) => void;
};

function Row({ row, line, onOpenBooking, onShowPerson }: RowProps): ReactElement {
  // Grid lines count from 1, hence the index plus one. The line is set explicitly because a block
  // spans several rows, and automatic placement would have to flow around it.
  const place: CSSProperties = { gridRow: line };
  // A gap is purely visual, so screen readers skip it.
  if (row.kind === "gap") {
    return (
      <div className={classes.gap} style={place} aria-hidden="true">
        ⋮
      </div>
    );
  }
  // Plain times and bookings share this label; a booking merely adds its block beside it.
  const time = (
    <div className={classes.time} style={place}>
      {formatTimeString(row.minute)}
    </div>
  );
  if (row.kind === "time") return time;
  const { booking, quarters } = row;
  // A booking without a doctor passes null, so the click shows no profile. With `line` 5 and
  // `quarters` 3 the block takes rows 5 to 7, which works only while `dayRows` supplies a row for
  // each quarter covered.
  return (
    <BookedRow onClick={() => onShowPerson(booking.doctor ?? null)}>
      {time}
      <Block style={{ gridRow: `${line} / span ${quarters}` }}>
        <BookingComponent booking={booking} onOpenBooking={onOpenBooking} />
      </Block>
    </BookedRow>
  );
}
