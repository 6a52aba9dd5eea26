/*
 * Describes a counted case in two depths: bare facts for statistics, and a full table row that
 * adds the case record, deliveries and call trail. The row is assembled from spreads, so a later
 * part overrides an earlier one, and the facts are laid over the record before the type of the
 * count has its say. What the viewer may read decides twice, once for the record and once for the
 * free text of the complaint. Values that belong to the organisation come from the counted case,
 * the others from the consultation itself.
 */
import dayjs from "dayjs";
import type { AnalyticsCaseRow } from "../../../src/js/common/records/figures/AnalyticsCases";
import { SHOWN_DATE } from "../../../src/js/common/utils/times/dates";
import { endOfCall } from "../calls/callHistory";
import { callTimes, secondsBetween } from "../calls/callTimes";
import { describeCallTrail } from "../calls/callTrail";
import type { Case } from "../cases/Case";
import { isReader } from "../cases/caseAccess";
import { WITHHELD } from "../cases/reportDestination";
import { REDIRECT } from "../cases/reporting";
import { describeForSpecialists } from "../cases/specialistRecord";
import { isRestricted, shownPracticeOf } from "../patients/patientForCase";
import { describeClinician } from "../people/clinicianRecord";
import type { Person } from "../people/people";
import type { State } from "../State";
import { type CountedCase, isCall, specialistOf, talkOf } from "./countedCases";

const SHOWN_TIME = "HH:mm";

/**
 * Reports, requests and recordings are drawn from the row, and so it holds the whole case; but not of a call that reached
 * nobody, which is its referrer's draft again.
 */
export function describeAnalyticsRow(state: State, viewer: Person, counted: CountedCase): AnalyticsCaseRow {
  // Two types meet here: `type` is how the organisation counts the case, `kind` is what the case
  // itself is now. They differ when, for instance, an unanswered call has gone on in writing.
  const { consultation, type, received } = counted;
  const { id, type: kind, status, callback, requester } = consultation;
  // A viewer who is no reader of the case gets just its id, type, status and callback flag in
  // place of the record.
  const isOpen = isReader(state, viewer, consultation);
  // Hides the recipient of deliveries to the patient's practice; those sent for other reasons keep
  // theirs.
  const isWithheld = isRestricted(state, consultation.patient);
  // Order matters in this object. A case that is now "TEXT" but counted as a call first gets its
  // own type and status, then "CALL" and the end of the call over them. Moving these spreads up
  // would let the record win again.
  return {
    ...(isOpen ? describeForSpecialists(state, viewer, consultation) : { id, type: kind, status, callback }),
    ...describeFacts(state, viewer, counted),
    ...(type === "email" && { subType: "Email" }),
    ...(type === "text" && { type: "TEXT" as const }),
    ...((type === "call" || type === "callback") && {
      type: "CALL" as const,
      callback: type === "callback",
      status: endOfCall(consultation),
    }),
    caller: describeClinician(state, requester, consultation.patient.practice),
    calledDateTime: received,
    sendRecords: consultation.exchange.deliveries.map(({ at, by, to, type: reason }, index) => ({
      id: index + 1,
      dateCreated: at,
      from: by?.fullname ?? null,
      to: isWithheld && reason === "PatientPractice" ? WITHHELD : to,
      type: reason,
    })),
    callTrail: describeCallTrail(state, consultation),
  };
}

/** What is told of a case for statistics. None of it names the patient. */
export function describeFacts(state: State, viewer: Person, counted: CountedCase) {
  // This `choice` is the one seen by the counting organisation, which may differ from the present
  // choice of the consultation once a service has passed the case on.
  const { consultation, choice, received, answered } = counted;
  const { id, created, patient, requester, pathwaySelectionReason, reasonOfCall, calls, exchange } = consultation;
  const { dateOfBirth } = patient.details;
  const { practice } = patient;
  // Of a call that nobody has taken, the answer to what was written instead says nothing.
  const isTaken = counted.state !== "unassigned";
  // Services before or after this one have reports of their own.
  const last = isTaken ? exchange.reportOf(choice?.service.id) : undefined;
  // Its number is shown as soon as there is a referral, but the release date needs both the status
  // "Submitted" and a closing entry.
  const referral = exchange.ersReferral;
  // Looked up again by id for the CCGs of the service; without a choice it is undefined, and so
  // the list of ids is too.
  const service = choice && state.services.withId(choice.service.id);
  const holder = specialistOf(counted);
  // For calls, whoever held the first talk goes before whoever reports. The `||` covers both a
  // case that is no call, which gives false, and a call without a holder.
  const taker = (isCall(counted) && talkOf(consultation)?.holder) || holder;
  // The default is worked out just when there is no regular waiting time, so a call in vain still
  // shows how long its caller waited.
  const { waited = waitedInVain(consultation), talked } = callTimes(consultation);
  // The last talk ends the call. Failing an end there, that of the ringing is used, and with
  // neither the two cells stay undefined.
  const ended = calls.talks.at(-1)?.ended ?? calls.ring?.ended;
  // Age is counted in full years on the day of arrival: somebody who turns 40 the day after is 39.
  // Waiting means time on the line for calls, but the time from arrival to the first report for
  // everything else, and stays undefined until there is one.
  return {
    id,
    ...{ callInitiatedDate: dayOf(received), callInitiatedTime: timeOf(received) },
    ...{ dateCreatedDate: dayOf(created), dateCreatedTime: timeOf(created) },
    ...{ callEndedDate: ended && dayOf(ended.at), callEndedTime: ended && timeOf(ended.at) },
    patientId: patient.id,
    age: dateOfBirth ? dayjs(received).diff(dateOfBirth, "year") : undefined,
    callerPracticeName: practice.name,
    parentPracticeCcgName: state.organisations.ccgsOf(practice.ccgIds)[0]?.name,
    parentServiceCcgName: state.organisations.ccgsOf(service?.ccgIds)[0]?.name,
    callerFullName: requester.fullname,
    ...(isReader(state, viewer, consultation) && { complaintFreeText: pathwaySelectionReason, reasonOfCall }),
    service: choice?.service.name,
    pathway: choice?.pathway?.name,
    triageHub: choice?.triageHub?.name,
    specialistFullName: isTaken ? taker?.fullname : undefined,
    waitingTime: isCall(counted) ? waited : answered && secondsBetween(received, answered),
    durationTime: isCall(counted) ? talked : undefined,
    specialistOutcome: last?.outcome?.name ?? (last?.redirection && REDIRECT.name),
    rating: counted.rating,
    registeredPracticeOdsCode: shownPracticeOf(state, patient)?.odsCode,
    ERS_UBRN: referral?.ubrn,
    ERS_release_date: referral?.status === "Submitted" && referral.closed ? dayOf(referral.closed.at) : undefined,
  };
}

const dayOf = (time: number) => dayjs(time).format(SHOWN_DATE);
const timeOf = (time: number) => dayjs(time).format(SHOWN_TIME);

/** Until the caller gave up, or the service did. */
function waitedInVain({ calls: { ring }, isRinging }: Case): number | undefined {
  // While it rings there is no final waiting time, even if an earlier end is on record.
  return ring?.ended && !isRinging ? secondsBetween(ring.begun.at, ring.ended.at) : undefined;
}
