/*
 * Adds appointments to the state, each tied to a specialist and to a case. Those to come are
 * listed as slots and go through book, which makes a new case for each and then the booking. The
 * one that is over goes the other way round: an answered case is made first, and its booking is
 * placed by the time of that case. The times are reckoned from the moment of the call, so the
 * examples stay near to now whenever the state is filled.
 */
import { randomInt } from "node:crypto";
import dayjs from "dayjs";
import type { CaseType } from "../../src/js/common/records/cases/CaseRecord";
import type { State } from "../state/State";
import { addAnsweredCase } from "./answeredCases";
import { CaseStory } from "./CaseStory";
import { type ChoiceName, choose, hoursAgo, specialistOf } from "./caseParts";
import { NHS_NUMBERS } from "./register";

/**
 * A slot without minutes lasts a quarter of an hour, the default in book.
 */
type Slot = { type: CaseType; to: ChoiceName; patient: string; from: dayjs.Dayjs; minutes?: number };

/**
 * A time of day, counted from midnight of the day that many days ahead: inDays(1, 9, 30) is half
 * past nine tomorrow.
 */
const inDays = (days: number, hour: number, minute = 0) =>
  dayjs().add(days, "day").startOf("day").add(hour, "hour").add(minute, "minute");

/**
 * The referrer has one now, one soon, one tomorrow, one over, and others in the weeks to come; a colleague has one. None
 * is on cardiology's non-working day.
 */
export function addBookings(state: State): void {
  // Cut to the whole minute, so the two slots reckoned from it have no odd seconds. The first
  // began 2 minutes ago and lasts 30, which leaves about 28 minutes to try it out.
  const now = dayjs().startOf("minute");
  const toCome: Slot[] = [
    { type: "CALL", to: "dermatology", patient: NHS_NUMBERS.usual, from: now.subtract(2, "minute"), minutes: 30 },
    { type: "VIDEO", to: "cardiology", patient: "9434765870", from: now.add(10, "minute") },
    { type: "TEXT", to: "rashes", patient: "9000000009", from: inDays(1, 9, 30) },
    { type: "CALL", to: "heartFailure", patient: NHS_NUMBERS.withoutPhone, from: inDays(2, 11) },
    { type: "VIDEO", to: "feeding", patient: "9000000084", from: inDays(3, 8, 45) },
    { type: "CALL", to: "dermatology", patient: "9000000033", from: inDays(5, 14, 15) },
    { type: "CALL", to: "cardiology", patient: "9000000041", from: inDays(6, 10) },
    { type: "VIDEO", to: "rashes", patient: "9000000076", from: inDays(9, 16, 30) },
    { type: "TEXT", to: "dermatology", patient: "9000000017", from: inDays(12, 13) },
    { type: "CALL", to: "feeding", patient: "9000000025", from: inDays(14, 9) },
    { type: "VIDEO", to: "feeding", patient: "9000000068", from: inDays(20, 15, 45) },
  ];
  for (const slot of toCome) book(state, "referrer", slot);

  const held = addAnsweredCase(state, {
    type: "CALL",
    patient: "9434765919",
    to: "heartFailure",
    question: "Weight up by three kilograms in a week on furosemide 40 mg.",
    advice: "Double the furosemide for five days and weigh her daily.",
    daysAgo: 10,
    rating: 5,
  });
  // A full hour before the case last changed: if that was at 14:37, the booking is from 13:00 to
  // 13:15.
  const slot = dayjs(held.updated).startOf("hour").subtract(1, "hour");
  state.bookings.add({
    from: slot.valueOf(),
    to: slot.add(15, "minute").valueOf(),
    specialist: specialistOf(state, choose(state, "heartFailure")),
    consultation: held,
  });

  const coming = { patient: NHS_NUMBERS.genderChanged, from: inDays(4, 10) };
  book(state, "locum", { type: "VIDEO", to: "rashes", ...coming });
}

/**
 * Makes the case an hour old, also where the slot itself has already begun, and then the booking
 * that refers to it.
 */
function book(state: State, who: string, { type, to, patient, from, minutes = 15 }: Slot): void {
  // The upper bound of randomInt is exclusive, so the number runs from 100000 to 999999 and has
  // six digits without padding.
  const pin = type === "CALL" ? String(randomInt(100_000, 1_000_000)) : undefined;
  const isChat = type === "TEXT";
  const story = new CaseStory(state, hoursAgo(1), who, { type, to, patient, booked: !isChat, pin });
  const { consultation } = story;
  const times = { from: from.valueOf(), to: from.add(minutes, "minute").valueOf() };
  const specialist = specialistOf(state, choose(state, to));
  state.bookings.add({ ...times, specialist, consultation });
  // A chat has its question written and sent at once. A call or video gets no question here, and
  // its case is given the specialist of the booking directly.
  if (isChat) story.write("Which ointment would you try next?").send();
  else consultation.specialist = specialist;
}
