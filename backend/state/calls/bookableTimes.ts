/*
 * Works out when a specialist can be booked for a service, and what a referrer is offered from
 * that. Rota hours come first, less the days when the person is away or not on the staff; a slot
 * must lie within them and clash with no booking of either person. The search for the next offer
 * applies both checks to one quarter of an hour after another. Nothing is held for whoever gets an
 * offer, so booking has to check again.
 */
import dayjs from "dayjs";
import type {
  BookableSpecialist,
  BookedSlot,
  LiveChatOffer,
  Slot,
} from "../../../src/js/common/records/calls/SpecialistBooking";
import type { ConsultationAvailability } from "../../../src/js/common/records/cases/ConsultationAvailability";
import { ISO_DATE } from "../../../src/js/common/utils/times/dates";
import type { Case } from "../cases/Case";
import { describeClinician, describeSpecialist } from "../people/clinicianRecord";
import type { Person } from "../people/people";
import type { State } from "../State";
import { isOnHoliday } from "../services/availability";
import { type Choice, contactOptions } from "../services/choice";
import { isStaffOf } from "../services/onCall";
import { minuteAt, timeOn } from "../services/rota";
import { specialistsAt } from "../services/specialists";
import { isOver } from "./bookings";

/**
 * In minutes: the grid for bookings, and the length of an offered Live Chat.
 */
const SLOT = 15;
/** Nobody is booked at less notice, in minutes. */
const NOTICE = 5;
/**
 * Today is the first of them, so the search ends 20 days from now.
 */
const DAYS_AHEAD = 21;
/**
 * Minutes of the day, 420 and 1140; the last slot tried begins at 18:45. They bound the search
 * alone: isOffered accepts any time within the specialist's hours.
 */
const [FIRST_MINUTE, LAST_MINUTE] = [7 * 60, 19 * 60];

/** They are on holiday, or the service is closed. */
export function isAway(state: State, person: Person, choice: Choice, date: string): boolean {
  const { id, nonWorkingDays = [] } = state.services.today(choice).service;
  return nonWorkingDays.some((day) => day.date === date) || isOnHoliday(state, person, id, date);
}

/**
 * Each entry is judged by its own date, as somebody may be on the staff one day and away the next.
 */
function hoursFrom(state: State, person: Person, choice: Choice, from = dayjs().format(ISO_DATE)) {
  const current = state.services.today(choice);
  return state.rota
    .of(person, from, Number(choice.service.id))
    .filter(({ date }) => !isAway(state, person, choice, date) && isStaffOf(state, person, current, date));
}

/** The service's specialists who have times to be booked. */
export function bookableSpecialists(state: State, choice: Choice): Person[] {
  return specialistsAt(state, choice.service).filter((person) => hoursFrom(state, person, choice).length > 0);
}

/**
 * The availability is working hours, one range per day and entry; times already booked are not
 * taken out of it.
 */
export function describeBookable(state: State, person: Person, choice: Choice): BookableSpecialist {
  const { id, ...details } = describeSpecialist(state, person, choice);
  const availability = hoursFrom(state, person, choice).map(
    ({ id: scheduledId, date, dailyMinutesFrom, dailyMinutesTo }) => ({
      scheduledId,
      startDate: date,
      endDate: date,
      dailyMinutesFrom,
      dailyMinutesTo,
    }),
  );
  return { ...details, id, fullName: person.fullname, availability };
}

/** Neither of them is booked by somebody else then. */
export function isFree({ bookings }: State, people: Person[], from: number, to: number): boolean {
  // Times that only touch do not clash: a booking until 10:15 leaves 10:15 free. Reservations
  // still held count too, and so do bookings a person made as referrer.
  return people.every((person) => bookings.timesOf(person).every((taken) => taken.to <= from || taken.from >= to));
}

/** The specialist is there for bookings then; they begin and end at a quarter of an hour. */
export function isOffered(state: State, person: Person, choice: Choice, { date, from, to }: Slot): boolean {
  // The reduce below carries the covered time on from the slot's start, which needs the hours
  // sorted. For a slot 585 to 615, hours 540–600 and 600–720 reach 600, then 720, and it fits; if
  // the second began at 610, it would stop at 600.
  const isPossible = from % SLOT === 0 && to % SLOT === 0 && timeOn(date, from) >= Date.now() + NOTICE * 60_000;
  // Hours that touch, at whatever minute, are one.
  const end = hoursFrom(state, person, choice, date)
    .filter((hours) => hours.date === date)
    .toSorted((one, other) => one.dailyMinutesFrom - other.dailyMinutesFrom)
    .reduce((until, hours) => (hours.dailyMinutesFrom <= until ? Math.max(until, hours.dailyMinutesTo) : until), from);
  return isPossible && end >= to;
}

/** The next quarter of an hour in which this specialist answers, and the referrer has time. */
export function nextOffer(state: State, person: Person, requester: Person, choice: Choice): LiveChatOffer | undefined {
  const earliest = Date.now() + NOTICE * 60_000;
  const both = [person, requester];
  for (let day = 0; day < DAYS_AHEAD; day++) {
    const date = dayjs().add(day, "day").format(ISO_DATE);
    for (let from = FIRST_MINUTE; from < LAST_MINUTE; from += SLOT) {
      const slot = { date, from, to: from + SLOT };
      const [begin, end] = [timeOn(date, from), timeOn(date, slot.to)];
      // The cheap comparison comes first and spares a look at the rota for times gone by.
      if (begin >= earliest && isOffered(state, person, choice, slot) && isFree(state, both, begin, end)) {
        return { ...slot, specialist: describeChatting(state, person), booked: false };
      }
    }
  }
  return undefined;
}

function describeChatting(state: State, person: Person): LiveChatOffer["specialist"] {
  const { id, introduction, hasAvatar, version } = describeClinician(state, person);
  return { id, fullname: person.fullname, introduction, hasAvatar, version };
}

/** Of a Live Chat, until it is over. */
export function bookedSlot(state: State, consultation: Case): BookedSlot | undefined {
  const booking = state.bookings.of(consultation);
  if (!booking || consultation.type !== "TEXT" || isOver(booking)) return undefined;
  const { id, from, to, specialist } = booking;
  // The end is this plus the length, so it stays after the start even where a slot runs to
  // midnight.
  const start = minuteAt(from);
  return {
    date: dayjs(from).format(ISO_DATE),
    from: start,
    to: start + dayjs(to).diff(from, "minute"),
    specialist: describeChatting(state, specialist),
    type: "TEXT",
    consultationBookingId: id,
  };
}

/** What this referrer can book, as far as the service wants it. A Live Chat that is being written has its time. */
export function bookingsOffered(
  state: State,
  requester: Person,
  choice: Choice,
  written?: Case,
): Partial<ConsultationAvailability> {
  // The written case's own booking takes up its specialist's time, so the search may find nothing
  // more; the chat must stay available all the same. This holds for the same service only.
  const isBooked = written?.choice?.service.id === choice.service.id && bookedSlot(state, written) !== undefined;
  const { supportsChat, supportsBooking, supportsVideoBooking } = contactOptions(state, choice);
  const isAnybodyFree = bookableSpecialists(state, choice).some((person) =>
    nextOffer(state, person, requester, choice),
  );
  return {
    chatAvailable: supportsChat && (isAnybodyFree || isBooked),
    bookingAvailable: supportsBooking && isAnybodyFree,
    videoBookingAvailable: supportsVideoBooking && isAnybodyFree,
  };
}
