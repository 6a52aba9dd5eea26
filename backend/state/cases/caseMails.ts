import dayjs from "dayjs";
import type { ReportAddress, SummaryDecision } from "../../../src/js/common/records/cases/ReportDestination";
import type { DeliveryType } from "../../../src/js/common/records/figures/AnalyticsCases";
import { SHOWN_DATE } from "../../../src/js/common/utils/times/dates";
import { tellHospital } from "../administration/hospitalMessages/sending";
import type { Booking } from "../calls/bookings";
import { hasDied, registeredPracticeOf } from "../patients/patientForCase";
import type { Organisation } from "../people/organisations";
import type { Person } from "../people/people";
import { EMAIL_DOMAINS } from "../people/userRecord";
import { Refusal } from "../Refusal";
import type { State } from "../State";
import { type Choice, emailAddressesOf } from "../services/choice";
import type { Case } from "./Case";
import { hasReferrer, refersPatients, specialistsOf } from "./caseAccess";
import { askFirst, isSameAddress, reportsAt, titleFor } from "./deliveredReports";
import { type ExternalEmail, finishedAt } from "./Exchange";
import { sendToPractice } from "./meshReports";
import { outcomeToday } from "./offeredOutcomes";
import { takesReferrals } from "./referralAddresses";
import { referralMail } from "./referralMail";

/** Whoever holds the case is reminded of it, or else everybody who could claim it. */
export function remindSpecialists(state: State, { id, stage, choice, specialist }: Case): boolean {
  if (stage !== "outstanding" || !choice) return false;
  for (const { username } of specialist ? [specialist] : specialistsOf(state, choice)) {
    const text = `Case ${id} (${choice.service.name}) still waits for its report.`;
    state.outbox.send({ by: "email", to: username, subject: `Reminder: case ${id}`, text });
  }
  return true;
}

/** An assistant has prepared the case. Whoever has left is not asked: it stays with the secretaries. */
export function askForReview(state: State, consultation: Case, assistant: Person): void {
  if (!hasReferrer(state, consultation)) return;
  const { id, requester } = consultation;
  const text = `${assistant.fullname} has prepared case ${id} for you. It waits in your drafts.`;
  state.outbox.send({ by: "email", to: requester.username, subject: `Case ${id} to review`, text });
}

/** Nobody has called back, or made a booked call. The referrer's page may be closed by then, or the referrer have left. */
export function tellOfMissedCall(state: State, consultation: Case, booking?: Booking): void {
  const { id, type, choice, requester } = consultation;
  const isTheirs = hasReferrer(state, consultation);
  const to = isTheirs ? requester.username : mailboxInstead(state, consultation);
  if (!to) return;
  const what = booking
    ? `${isTheirs ? "Your" : `${requester.fullname}'s`} call with ${booking.specialist.fullname} about case ${id}, booked for ${dayjs(booking.from).format(`${SHOWN_DATE} [at] HH:mm`)}, has not taken place.`
    : `${choice?.service.name} has not called ${isTheirs ? "you" : requester.fullname} back about case ${id}.`;
  const next = type === "CALL" ? "from there you can call again, or write" : "from there you can write";
  const text = `${what} The case waits in ${isTheirs ? `your drafts: ${next}` : "the practice's drafts"}.`;
  state.outbox.send({ by: "email", to, subject: `Case ${id}: call not answered`, text });
}

/** The one thinks that it is being answered, the other that it is still to be. `holder`: who had claimed it, or was to. */
export function tellOfRetraction(state: State, retracted: Case, by: Person, holder: Person | undefined): void {
  const { id, requester, choice } = retracted;
  const subject = `Case ${id} has been retracted`;
  const tell = (to: Person, consequence: string) => {
    const text = `${by.fullname} has taken case ${id} back from ${choice?.service.name}. ${consequence}`;
    if (to !== by) state.outbox.send({ by: "email", to: to.username, subject, text });
  };
  if (hasReferrer(state, retracted)) {
    tell(requester, "Nobody answers it there any more. It waits in your drafts: from there it can be sent again.");
  }
  if (holder) tell(holder, "It needs no answer from you any more.");
}

/** The specialist has seen the report leave, and expects no more of the case. */
export function tellOfAbandonedReferral({ outbox }: State, { id }: Case, { username }: Person): void {
  const text = `Case ${id} will not be referred through e-RS, and the GP has not received your report. The case is back in your worklist, with all that you have written: please choose another outcome and send it again.`;
  outbox.send({ by: "email", to: username, subject: `Case ${id}: not referred through e-RS`, text });
}

/** Why somebody gets a report, and who has sent it by hand. */
type Reason = { type: DeliveryType; by?: Person };

/** The latest one; of a case that went out of the system, its referral. */
export function mailReport(state: State, consultation: Case, to: string, reason: Reason): void {
  const { id, exchange } = consultation;
  const report = exchange.reports.at(-1);
  if (!report) throw new Refusal(404, "This case has no report yet.");
  const isReferral = report.choice.service.isExternal;
  const isTaken = takesReports(state, to) || (isReferral && takesReferrals(state, state.services.list(), to));
  if (!isTaken) throw new Refusal(400, "This address is not in a secure NHS domain.");
  if (isReferral) sendReferral(state, consultation, state.services.today(report.choice), to);
  else {
    const subject = `${titleFor(consultation, to)} of case ${id}`;
    const text = `The report of case ${id}, written on ${dayjs(finishedAt(report)).format(`${SHOWN_DATE} [at] HH:mm`)}, is attached.`;
    state.outbox.send({ by: "email", to, subject, text });
  }
  exchange.deliveries.push({ at: state.journal.now, to, report, ...reason });
}

/** For those who may have got the latest report already, for another reason. */
export function mailCopy(state: State, consultation: Case, to: string, reason: Reason): void {
  const latest = consultation.exchange.reports.at(-1);
  if (!reportsAt(consultation, to).some((report) => report === latest)) mailReport(state, consultation, to, reason);
}

const TYPES: Record<SummaryDecision, DeliveryType> = {
  PatientPractice: "PatientPractice",
  ReferrerPractice: "ReferrerPractice",
  SelectedPractice: "ReferrerDestination",
  ReferrerMailbox: "ReferrerDestination",
};

/** The practice's, once the referrer no longer reads what is sent to them; until then none. */
export function mailboxInstead(state: State, begun: Pick<Case, "requester" | "patient">): string {
  if (hasReferrer(state, begun)) return "";
  // The patient's record has the practice as it was.
  return state.organisations.find(begun.patient.practice)?.reportEmailAddress ?? "";
}

/** Whom the referrer named for the report, the main one first, each where they are reached today. */
export function recipientsToday(state: State, consultation: Case): ReportAddress[] {
  const { summaryMailbox: email, summaryDecision: decision, optionalSummaryDecisions = [] } = consultation.destination;
  const named = [...(email && decision ? [{ email, decision }] : []), ...optionalSummaryDecisions];
  const recipients = named.map((each) => ({ ...each, email: addressToday(state, consultation, each) }));
  const instead = { decision: "ReferrerPractice", email: mailboxInstead(state, consultation) } as const;
  return [...recipients, instead].filter((each) => takesReports(state, each.email));
}

/** `email`: where they were reached when the case was begun. A practice without an address still gets it there. */
function addressToday(state: State, consultation: Case, { decision, email }: ReportAddress): string {
  const { destination, patient, requester, assistant } = consultation;
  if (decision === "ReferrerMailbox") {
    // Either of the two may have filled in the form. An address may have been given to the wrong one at first.
    const owner = requester.username !== email && assistant?.hasAddress(email) ? assistant : requester;
    return refersPatients(state, owner, patient.practice) ? owner.username : "";
  }
  const { organisations } = state;
  const practices = {
    PatientPractice: registeredPracticeOf(state, patient),
    ReferrerPractice: organisations.find(patient.practice),
    SelectedPractice: organisations.find({ kind: "practice", id: Number(destination.selectedSendToPracticeId) }),
  };
  return practices[decision]?.reportEmailAddress || email;
}

/** To everybody whom the referrer named for it, or the service for its outcome. */
export function deliverReport(state: State, consultation: Case): void {
  tellHospital(state, consultation);
  const { destination, patientPhoneNumber, exchange } = consultation;
  const { sendReportToPatientViaSms } = destination;
  const { choice, outcome, redirection } = exchange.reports.at(-1) ?? {};
  const instead = mailboxInstead(state, consultation);
  const isIntermediate = awaitsFinalService(consultation);
  const recipients = recipientsToday(state, consultation).filter(
    ({ decision, email }) => !isIntermediate || decision === "ReferrerMailbox" || email === instead,
  );
  exchange.recipients = recipients;
  if (instead) exchange.toldInstead = exchange.reports.at(-1);
  // It may have waited for its release.
  const { mailbox = "" } = (choice && outcome && outcomeToday(state, choice, outcome)) ?? {};
  const mailboxes = mailbox.split(",").map((address) => address.trim());
  // Each address gets it once, for what is said of it first.
  const named = [
    ...recipients.map(({ email, decision }) => ({ address: email, type: TYPES[decision] })),
    ...mailboxes.map((address) => ({ address, type: "ServiceOutcome" }) as const),
    ...copiesToCorrect(state, consultation).filter(({ isAgreedOnce }) => !isAgreedOnce),
  ];
  for (const { address, type } of named) {
    if (takesReports(state, address)) mailCopy(state, consultation, address, { type });
  }
  // The patient hears of it once somebody has answered.
  if (sendReportToPatientViaSms && patientPhoneNumber && !redirection) {
    textReport(state, consultation, patientPhoneNumber, { type: "ReferrerDestination" });
  }
  if (!isIntermediate || !hasReferrer(state, consultation)) sendToPractice(state, consultation);
}

/** Whoever has a copy of an earlier report of the service would go by it: "10 mg daily", when it is weekly. */
function copiesToCorrect({ people, memberships }: State, { patient, requester, exchange }: Case) {
  const { reports, questions, deliveries } = exchange;
  const latest = reports.at(-1);
  if (!questions.some(({ kind, answer }) => kind === "addendum" && answer === latest)) return [];
  const copies = deliveries.filter(
    ({ type, isText, report }) =>
      (type === "ServiceOutcome" || (type === "Email" && !isText)) &&
      report?.choice.service.id === latest?.choice.service.id,
  );
  return copies.flatMap(({ to, type, by, report }) => {
    const reader = people.list().find((person) => person.hasAddress(to.toLowerCase()));
    if (reader && (reader.isDisabled || memberships.hasLeft(reader) || reader === latest?.entry.person)) return [];
    const address = reader?.username ?? to;
    // The referrer may have left since, but not their colleagues.
    const isOutside =
      !memberships.isAddressAt(patient.practice, address) &&
      ![by, requester].some((person) => person && memberships.isOwnAddress(person, address));
    // Whoever sent it was warned, and has agreed to this one alone.
    return { address, type, isAgreedOnce: by !== undefined && by !== report?.entry.person && isOutside };
  });
}

/** Whoever was mailed one report by hand, outside, hears only that there is another one. */
export function tellOutsiders(state: State, consultation: Case): void {
  const { id, exchange } = consultation;
  const latest = exchange.reports.at(-1);
  const outside = copiesToCorrect(state, consultation).filter(({ isAgreedOnce }) => isAgreedOnce);
  for (const to of new Set(outside.map(({ address }) => address.toLowerCase()))) {
    const subject = `New report of case ${id}`;
    const text = `There is a new report of case ${id}. ${askFirst(consultation, latest?.choice)}`;
    const isKnown = reportsAt(consultation, to).some((report) => report === latest);
    if (!isKnown && takesReports(state, to)) state.outbox.send({ by: "email", to, subject, text });
  }
}

/** Outcomes have only passed the case on, and whoever has it now is to complete the report: practices get it then. */
const awaitsFinalService = ({ exchange: { reports } }: Case): boolean =>
  reports.every(({ redirection }) => redirection) && reports.some(({ outcome }) => outcome);

/** To a service outside the system, where it is reached today. */
export function mailReferral(state: State, consultation: Case): boolean {
  const { exchange } = consultation;
  if (!consultation.choice?.service.isExternal) return false;
  const choice = state.services.today(consultation.choice);
  const emails = emailsTo(state, choice, consultation);
  if (!emails.some(({ type }) => type === "TO")) return false;
  const isTaken = exchange.mailOut(emails.map(({ email, type }) => ({ email, type, ...DELIVERED })));
  if (!isTaken) return false;
  exchange.recipients = recipientsToday(state, consultation);
  for (const { email } of emails) sendReferral(state, consultation, choice, email);
  return true;
}

function sendReferral(state: State, consultation: Case, choice: Choice, to: string): void {
  const { id } = consultation;
  const text = `The referral of case ${id} is attached.`;
  const html = referralMail(state, consultation, choice);
  state.outbox.send({ by: "email", to, subject: `Referral ${id}`, text, html });
}

const DELIVERED = { status: "Delivered", success: true } as const;

/** Whoever gets the report gets a copy of the referral, too. Each address is named once. */
function emailsTo(state: State, choice: Choice, consultation: Case): ExternalEmail[] {
  const emails = [
    ...referralAddresses(state, choice, consultation).map(
      (email, index): ExternalEmail => ({ email, type: index === 0 ? "TO" : "ADDITIONAL" }),
    ),
    ...recipientsToday(state, consultation).map(({ email }): ExternalEmail => ({ email, type: "CC" })),
  ];
  return emails.filter(({ email }, index) => emails.findIndex((each) => isSameAddress(each.email, email)) === index);
}

/** What the referrer typed is kept. What was only offered may have changed since. */
function referralAddresses(state: State, choice: Choice, { destination, offeredAddresses: offered }: Case): string[] {
  const chosen = destination.externalHospitalEmails ?? [];
  const today = emailAddressesOf(state, choice);
  const isOffer = chosen.length === 0 || String(chosen) === String(offered);
  if (isOffer && today.length > 0) return today;
  return chosen.map((address) => {
    const isGone = offered.includes(address) && !today.includes(address);
    return isGone ? (today[offered.indexOf(address)] ?? today[0] ?? address) : address;
  });
}

/** The link unlocks the files that go with the case. */
export function mailAccessCode({ outbox }: State, { id, specialist }: Case): void {
  if (!specialist) throw new Refusal(400, "No specialist holds this case yet.");
  const text = `The files of case ${id} are unlocked.`;
  outbox.send({ by: "email", to: specialist.username, subject: `Shared files of case ${id}`, text });
}

/** The specialist can't open the files yet. Somebody else at the practice sees to it once the referrer has left. */
export function requestAccessCode(state: State, consultation: Case): boolean {
  const { id, requester } = consultation;
  const to = hasReferrer(state, consultation) ? requester.username : mailboxInstead(state, consultation);
  if (!to) return false;
  const text = `The specialist asks for access to the files of case ${id}.`;
  state.outbox.send({ by: "email", to, subject: `Access to the files of case ${id}`, text });
  return true;
}

/** The patient's own copy. Of one who has died it would reach the family. */
export function textReport(state: State, consultation: Case, to: string, reason: Reason): boolean {
  const { id, exchange, patient } = consultation;
  if (!exchange.report) throw new Refusal(404, "This case has no report yet.");
  if (hasDied(state, patient)) return false;
  // No link opens without it.
  const { dateOfBirth } = patient.details;
  const way = dateOfBirth ? "for you to read. Please open this link:" : "at your practice. Please ask for it there.";
  const text = `The specialist's ${titleFor(consultation, to).toLowerCase()} of your case ${id} is ready ${way}`;
  state.outbox.send({ by: "text", to, text, link: dateOfBirth && linkToReport(state, consultation, to) });
  exchange.deliveries.push({ at: state.journal.now, to, report: exchange.reports.at(-1), isText: true, ...reason });
  return true;
}

function linkToReport({ interactions }: State, consultation: Case, phoneNumber: string): string {
  const link = interactions.begin("download_report", consultation.requester, consultation.patient);
  link.invite({ phoneNumber });
  link.reportedCase = consultation;
  // The page offers the report only of a link that asks for nothing more.
  link.complete();
  return link.address;
}

/** A practice's own mailbox does, wherever those who look after the practices have set it. */
function takesReports({ organisations }: State, address: string): boolean {
  const isOwn = ({ reportEmailAddress }: Organisation) => Boolean(address) && reportEmailAddress === address;
  return isSecureAddress(address) || organisations.practices().some(isOwn);
}

export function isSecureAddress(address: string): boolean {
  const [, domain = ""] = /^[^@\s]+@([^@\s]+)$/.exec(address.trim().toLowerCase()) ?? [];
  return EMAIL_DOMAINS.includes(domain);
}
