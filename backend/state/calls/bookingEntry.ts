/*
 * Turns a booking into the entry that a viewer gets, with its time, service, both clinicians, case
 * and patient. Milliseconds become a date and minutes of the day, and the service's fields stay
 * undefined while the case has no choice.
 */
import dayjs from "dayjs";
import type { BookingEntry } from "../../../src/js/common/records/calls/BookingEntry";
import { ISO_DATE } from "../../../src/js/common/utils/times/dates";
import { describeCase } from "../cases/caseRecord";
import { describeWithPractice } from "../patients/patientForCase";
import { describeClinician, describeSpecialist } from "../people/clinicianRecord";
import type { Person } from "../people/people";
import type { State } from "../State";
import { minuteAt } from "../services/rota";
import type { Booking } from "./bookings";

/**
 * The viewer matters only to how the case is described. From 10:00 to 10:15 gives 600 and 615; the
 * end is counted from the start, so it never falls back to 0 at midnight.
 */
export function describeBooking(state: State, viewer: Person, booking: Booking): BookingEntry & { date: string } {
  const { id, from, to, specialist, consultation } = booking;
  const { type, choice, patient, requester } = consultation;
  const start = dayjs(from);
  const bookingFrom = minuteAt(from);
  return {
    id,
    type,
    date: start.format(ISO_DATE),
    bookingFrom,
    bookingTo: bookingFrom + dayjs(to).diff(start, "minute"),
    departmentName: choice?.service.name,
    pathway: choice?.pathway?.name,
    triageHub: choice?.triageHub?.name,
    specialist: describeSpecialist(state, specialist, choice),
    doctor: describeClinician(state, requester, patient.practice),
    consultation: describeCase(state, viewer, consultation),
    nhsNumber: patient.nhsNumber,
    patientRecord: describeWithPractice(state, patient),
  };
}
