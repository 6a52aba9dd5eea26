import dayjs from "dayjs";
import { ISO_DATE, SHOWN_DATE } from "../../../src/js/common/utils/times/dates";
import { isAway } from "../calls/bookableTimes";
import { type Booking, isOver } from "../calls/bookings";
import type { Case } from "../cases/Case";
import { answersFor, hasReferrer } from "../cases/caseAccess";
import { announce } from "../cases/caseNews";
import { tellOfUnreadReports } from "../cases/unreadReports";
import { tellOfUnseenDrafts } from "../cases/unseenDrafts";
import type { State } from "../State";

const MINUTE = 60_000;
/** Whoever has entered a wrong day off, or removed the wrong person, puts that right sooner. */
const PATIENCE = 10 * MINUTE;
/** A booking that begins so soon can't wait for that. */
const NOTICE = 60 * MINUTE;

/**
 * Finds what waits for somebody who does not work there any more, or whose account is disabled, whoever has done that and
 * wherever; and bookings for days on which their specialist is away. To be called from time to time: some of it comes to
 * them later, as when a call ends or e-RS refuses a report.
 */
export function followLeavers(state: State): void {
  for (const booking of state.bookings.list()) {
    noteAbsence(state, booking);
    if (isLost(state, booking)) cancel(state, booking);
  }
  for (const each of state.cases.list()) if (isAbandoned(state, each)) returnToInbox(state, each);
  tellOfUnseenDrafts(state);
  tellOfUnreadReports(state);
}

function isAbandoned(state: State, { stage, specialist, assignee, choice }: Case): boolean {
  const worker = specialist ?? assignee;
  return stage !== "completed" && worker !== undefined && !answersFor(state, worker, choice);
}

/** As soon as nobody talks about it. */
function returnToInbox(state: State, consultation: Case): void {
  const { specialist: formerHolder } = consultation;
  consultation.calls.cancelFollowUp();
  if (consultation.takeBack()) announce(state, consultation, { wasSent: true, formerHolder });
}

/** One of the two will not come to it. Nobody but its referrer sees a booking whose time has passed. */
function isLost(state: State, booking: Booking): boolean {
  const { consultation, specialist } = booking;
  const { type, stage, stageAtService, choice } = consultation;
  const isCall = stage === "booked";
  if (isOver(booking)) return isCall && !hasReferrer(state, consultation);
  const isChat = !isCall && type === "TEXT" && stageAtService !== "completed";
  // Colleagues can answer it at once.
  if (isChat && !answersFor(state, specialist, choice)) return true;
  return (isCall || isChat) && isAwayForGood(booking);
}

/**
 * Whoever was removed by mistake is soon added again. Of days only those off count: its time may lie outside the
 * specialist's duties, which are often deleted to be drawn anew.
 */
function noteAbsence(state: State, booking: Booking): void {
  const { consultation, specialist, from } = booking;
  const { choice, stage } = consultation;
  const isOnDayOff = choice !== undefined && isAway(state, specialist, choice, dayjs(from).format(ISO_DATE));
  const hasLeft = !answersFor(state, specialist, choice) || (stage === "booked" && !hasReferrer(state, consultation));
  booking.awaySince = isOnDayOff || hasLeft ? (booking.awaySince ?? Date.now()) : undefined;
}

/** It is no slip, or nobody can wait for that to turn out. No Live Chat is taken at once from whoever answers it. */
function isAwayForGood({ consultation, specialist, from, awaySince }: Booking): boolean {
  if (awaySince === undefined) return false;
  const { type, specialist: holder, exchange } = consultation;
  const isBeingAnswered = type === "TEXT" && holder === specialist && exchange.draft !== undefined;
  const isUrgent = from - Date.now() <= NOTICE && !isBeingAnswered;
  return isUrgent || Date.now() - awaySince >= PATIENCE;
}

function cancel(state: State, booking: Booking): void {
  const { consultation, specialist } = booking;
  state.bookings.remove(booking);
  consultation.calls.unbook();
  // Colleagues answer a Live Chat that was sent.
  if (consultation.specialist === specialist) consultation.takeBack();
  if (!isOver(booking)) tellTheOther(state, booking);
  // As when the case itself is gone: an open list of bookings is fetched again.
  announce(state, consultation, { command: "deleteCase", wasSent: true, formerHolder: specialist });
}

function tellTheOther(state: State, { consultation, specialist, from }: Booking): void {
  const { id, requester, stage, choice } = consultation;
  const { practice } = consultation.patient;
  const time = dayjs(from).format(`${SHOWN_DATE} [at] HH:mm`);
  const tell = (to: string, text: string) =>
    state.outbox.send({ by: "email", to, subject: "Your booking is cancelled", text });
  if (hasReferrer(state, consultation)) {
    const next =
      stage === "draft"
        ? `Please book another time. Case ${id} is in your drafts.`
        : `The other specialists of ${choice?.service.name} can see case ${id}.`;
    tell(requester.username, `${specialist.fullname} can't keep your booking on ${time}. ${next}`);
    return;
  }
  if (answersFor(state, specialist, choice)) {
    tell(specialist.username, `${requester.fullname} can't keep the booking on ${time}.`);
  }
  if (state.memberships.atWork(requester, practice)) {
    const reason = `Your permission level at ${practice.name} has changed`;
    const next = `Case ${id} is in the practice's drafts. Once you are a clinician there again, it is back in yours.`;
    tell(requester.username, `${reason}: your booking with ${specialist.fullname} on ${time} is cancelled. ${next}`);
  }
}
