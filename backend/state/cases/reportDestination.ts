/*
 * Reads from a request where a case's report should go, and describes for the screens where it
 * will go or went. Incoming addresses are checked one by one, and a referral to a service outside
 * the system is refused if it may not take that route. Outgoing descriptions switch from today's
 * recipients to the recorded ones once the case is completed. Both descriptions hide the practice
 * mailbox of a restricted patient behind the same placeholder.
 */
import type { CaseRecord, ExternalEmailEntry } from "../../../src/js/common/records/cases/CaseRecord";
import type {
  ReportAddress,
  ReportDestination,
  SummaryDecision,
} from "../../../src/js/common/records/cases/ReportDestination";
import type { ServiceRecord } from "../../../src/js/common/records/services/ServiceRecord";
import { jsonIn, texts } from "../../fields";
import { hasDied, isRestricted } from "../patients/patientForCase";
import { Refusal } from "../Refusal";
import type { State } from "../State";
import type { Choice } from "../services/choice";
import type { Case } from "./Case";
import { recipientsToday } from "./caseMails";
import { written } from "./exchangeRecord";
import { takesReferrals } from "./referralAddresses";

/**
 * An address whose decision isn't one of these is dropped.
 */
const DECISIONS: SummaryDecision[] = ["PatientPractice", "SelectedPractice", "ReferrerMailbox", "ReferrerPractice"];

/** Stands for the mailbox of a restricted patient's practice, which would tell where they live. */
export const WITHHELD = "********";

/** Where the referrer's request wants the report to go and, with a service outside the system, the referral itself. */
export function destinationIn(state: State, choice: Choice | undefined, body: unknown): ReportDestination {
  const { summaryMailbox, summaryDecision } = texts(body, "summaryMailbox", "summaryDecision");
  const { sendReportToPatientViaSms } = texts(body, "sendReportToPatientViaSms");
  const { selectedSendToPracticeId } = texts(body, "selectedSendToPracticeId");
  // Mailbox and decision count as a pair: if either is missing or unknown, both end up null.
  const { email, decision } = addressOf({ email: summaryMailbox, decision: summaryDecision }) ?? {};
  return {
    summaryMailbox: email ?? null,
    summaryDecision: decision ?? null,
    optionalSummaryDecisions: listIn(body, "optionalSummaryDecisions").flatMap((entry) => addressOf(entry) ?? []),
    sendReportToPatientViaSms: sendReportToPatientViaSms === "true",
    selectedSendToPracticeId: Number(selectedSendToPracticeId) || null,
    externalHospitalEmails: choice?.service.isExternal ? referralAddressesIn(state, choice.service, body) : null,
  };
}

function referralAddressesIn(state: State, service: ServiceRecord, body: unknown): string[] {
  // Entries that aren't text are skipped silently, but a single address that may not get referrals
  // refuses the whole request. An empty list passes.
  const addresses = listIn(body, "externalHospitalEmails").filter((entry) => typeof entry === "string");
  if (addresses.every((address) => takesReferrals(state, [service], address))) return addresses;
  throw new Refusal(400, "Referrals go to secure NHS addresses, or to those of the service.");
}

/** Where the next report goes or, once the case is done, where the last one went. */
export function describeDestination(
  state: State,
  shown: Case,
): Pick<
  CaseRecord,
  | "summaryMailbox"
  | "summaryDecision"
  | "optionalSummaryDecisions"
  | "selectedSendToPractice"
  | "sendReportToPatientViaSms"
  | "patientPhoneNumber"
  | "ccEmailAddresses"
> {
  const { destination, patient, stage, exchange } = shown;
  const sentTo = stage === "completed" ? exchange.recipients : undefined;
  const isWithheld = isRestricted(state, patient);
  // The order matters: the first recipient becomes the main mailbox, the others the optional ones.
  // The placeholder goes into a copy, so the recorded recipients keep the real address.
  const [main, ...further] = (sentTo ?? recipientsToday(state, shown)).map((each) =>
    isWithheld && each.decision === "PatientPractice" ? { ...each, email: WITHHELD } : each,
  );
  const practice = state.organisations.find({ kind: "practice", id: Number(destination.selectedSendToPracticeId) });
  return {
    summaryMailbox: main?.email ?? null,
    summaryDecision: main?.decision ?? null,
    optionalSummaryDecisions: further.map(({ decision, email }) => ({ decision: { name: decision }, email })),
    selectedSendToPractice: practice && { id: practice.id, name: practice.name, address: practice.address },
    ...describeText(state, shown),
    ccEmailAddresses: copiedTo(exchange),
  };
}

/** Each account that somebody has sent the latest report to, once, however it was spelt. */
function copiedTo({ deliveries, reports }: Case["exchange"]): string[] {
  // Compared with the latest report itself, so copies of earlier reports drop out as soon as a new
  // one is there.
  const copies = deliveries.filter(
    ({ type, isText, report }) => type === "Email" && !isText && report === reports.at(-1),
  );
  // Lower case comes before the set, which would otherwise keep "A@b" and "a@b" as two accounts.
  return [...new Set(copies.map(({ to }) => to.toLowerCase()))];
}

/** Nobody is texted if the patient has died before the report. */
function describeText(state: State, { destination, patient, patientPhoneNumber, stage, exchange }: Case) {
  const numberToday = hasDied(state, patient) ? undefined : patientPhoneNumber;
  // Once completed, the number that was texted counts, so a death recorded later doesn't change
  // what is shown.
  const number = stage === "completed" ? exchange.textedTo : numberToday;
  // Wanting a text isn't enough without a number, and the number is given only together with a
  // yes.
  const sendReportToPatientViaSms = destination.sendReportToPatientViaSms && number !== undefined;
  return { sendReportToPatientViaSms, patientPhoneNumber: sendReportToPatientViaSms ? number : undefined };
}

/** Where the referral went to a service outside the system, and its copies. */
export function describeReferralEmails(state: State, { patient, exchange }: Case): ExternalEmailEntry[] {
  const toPractice = exchange.recipients?.find(({ decision }) => decision === "PatientPractice")?.email;
  // The referral may have gone to the same mailbox as the report, so it is hidden by comparing
  // addresses; other addresses stay readable.
  const withheld = isRestricted(state, patient) ? toPractice : undefined;
  return exchange.externalEmails.map(({ entry, email, ...delivery }) => ({
    ...delivery,
    email: email === withheld ? WITHHELD : email,
    dateSent: written(entry.at),
  }));
}

/** Lists of a request that come as one JSON text. */
function listIn(body: unknown, name: string): unknown[] {
  const list = jsonIn(texts(body, name)[name] ?? "");
  // JSON that holds anything but an array counts as an empty list.
  return Array.isArray(list) ? list : [];
}

function addressOf(entry: unknown): ReportAddress | undefined {
  const { email, decision: name } = texts(entry, "email", "decision");
  // Taking the match from the list, not the text of the request, gives it the type of a known
  // decision.
  const decision = DECISIONS.find((known) => known === name);
  return email && decision ? { email, decision } : undefined;
}
