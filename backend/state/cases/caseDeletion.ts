import type { Person } from "../people/people";
import { Refusal } from "../Refusal";
import type { State } from "../State";
import type { Case } from "./Case";
import { announce } from "./caseNews";
import { askFirst } from "./deliveredReports";

/** By its people. What a patient has answered was there before it, and outlives it, also in colleagues' cases. */
export function deleteDraft(state: State, consultation: Case): boolean {
  if (consultation.stage !== "draft") return false;
  if (consultation.dropDraft()) freeBookedTime(state, consultation);
  else removeCase(state, consultation);
  return true;
}

/** By administrators, or by its people, who throw a draft away or cancel a booking. */
export function removeCase(state: State, consultation: Case): void {
  const { cases, deletionRequests } = state;
  cases.remove(consultation);
  freeBookedTime(state, consultation);
  // Whoever has asked for this has what they wanted.
  for (const request of deletionRequests) {
    if (request.consultation === consultation && request.status === "Requesting") request.status = "Accept";
  }
}

function freeBookedTime({ bookings }: State, consultation: Case): void {
  const booking = bookings.of(consultation);
  if (booking) bookings.remove(booking);
}

type Request = { requester: Person; reason: string };

/**
 * By an administrator of the system, because somebody has asked for it. Its report is kept; nothing more can be saved
 * or sent for it, and everybody concerned hears of it.
 */
export function deleteCase(
  state: State,
  administrator: Person,
  consultation: Case,
  { requester, reason }: Request,
): void {
  if (isInCall(consultation)) throw new Refusal(400, "This case is in a call.");
  const { id, folder, exchange, patient } = consultation;
  const booking = state.bookings.of(consultation);
  const people = participantsOf(consultation, booking?.specialist);
  const { reportEmailAddress: mailbox } = patient.practice;
  const participants = people.map(({ username }) => username);
  const recipients = [administrator.username, ...(mailbox ? [mailbox] : [])];
  const deletion = { requester, reason, recipients, participants };
  state.journal.record({ event: "delete_case", person: administrator, consultation, deletion });

  removeCase(state, consultation);
  // No other case takes it along any more.
  for (const { sharedCases } of state.cases.list()) sharedCases.delete(consultation);
  folder.isDeleted = true;
  for (const each of exchange.replyFolders) each.isDeleted = true;
  closeLinks(state, consultation);

  // Whoever still waits for an answer has to ask anew.
  const unanswered = exchange.report ? "" : " It was never answered.";
  const subject = `Case ${id} has been deleted`;
  const readers = addressesOf(exchange);
  const warning = ` ${askFirst(consultation, exchange.firstChoice)}`;
  const told = [...recipients, requester.username, ...participants, ...readers];
  for (const to of new Set(told.map((address) => address.toLowerCase()))) {
    const copy = exchange.report && to === mailbox?.toLowerCase() ? " A copy of its report is attached." : "";
    const text = `${subject}.${unanswered}${copy}${readers.has(to) ? warning : ""}`;
    state.outbox.send({ by: "email", to, subject, text });
  }
  announce(state, consultation, {
    // With it the referrer's page asks for its open list again, too.
    command: "deleteCase",
    wasSent: booking !== undefined,
    formerHolder: booking?.specialist,
  });
}

/** Where its referral or a report was mailed; of telephones and MESH mailboxes none. */
function addressesOf({ externalEmails, deliveries }: Case["exchange"]): Set<string> {
  const addresses = [...externalEmails.map(({ email }) => email), ...deliveries.map(({ to }) => to)];
  return new Set(addresses.filter((address) => address.includes("@")).map((address) => address.toLowerCase()));
}

/** People talk about the patient, or one of them waits for the other: nobody takes the case away from under them. */
function isInCall({ stage, isRinging, callback, calls }: Case): boolean {
  const awaitsCallback = isRinging && callback;
  return (stage === "live" && !awaitsCallback) || calls.followUp?.isUnderway === true;
}

/** Whoever has had to do with it, and still reads mails about cases. */
function participantsOf({ requester, assistant, review, specialist, exchange }: Case, booked?: Person): Person[] {
  const authors = exchange.reports.map(({ entry }) => entry.person);
  const people = [requester, assistant, review.secretary, specialist, booked, ...authors];
  return [...new Set(people.filter((person) => person !== undefined))].filter(({ isDisabled }) => !isDisabled);
}

/** Patients neither answer for it any more, nor read of it. */
function closeLinks({ interactions }: State, consultation: Case): void {
  for (const interaction of interactions.list()) {
    const { questionnaireCase, reportedCase, folder } = interaction;
    if (reportedCase === consultation) interaction.reportedCase = undefined;
    if (questionnaireCase === consultation || folder === consultation.folder) interaction.cancel();
  }
}
