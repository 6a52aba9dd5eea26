/*
 * Brings messages about reports to the hospitals' integration engines and tells what came of it.
 * New reports and messages sent by hand share state.hospitalQueue, which sendQueuedMessages
 * empties of whatever no engine setting holds up. Each message that leaves the queue for an
 * existing case, or is sent by hand at once, goes through send, which writes the journal, hands
 * the text to transmit and mails the engine's contacts on failure. The settings in
 * state.hospitalEngines are read again at sending, as they may change while a message waits.
 */
import type {
  TieMessageType,
  TieSendAnswer,
  TieSettings,
} from "../../../../src/js/common/records/administration/HospitalTieMessageConfig";
import type { Case } from "../../cases/Case";
import type { Person } from "../../people/people";
import type { State } from "../../State";
import type { Hospital } from "../../services/services";
import { caseMessage, reportFor } from "./messages";

/**
 * The text is made before queueing, so a waiting message says what was true then. The case itself
 * is kept to see at sending whether it still exists.
 */
export type HospitalMessage = {
  hospital: Hospital;
  consultation: Case;
  type: TieMessageType;
  text: string;
  /** Who sends it by hand. */
  by?: Person;
};

/** Its engine hears of a report when the referrer does, or as soon as the hospital has confirmed its address. */
export function tellHospital(state: State, consultation: Case): void {
  // Only the newest report counts. Without one, or without an available engine at its hospital,
  // nothing is queued.
  const report = consultation.exchange.reports.at(-1);
  const hospital = report && state.services.hospitalOf(report.choice.service);
  if (!hospital || !state.hospitalEngines.get(hospital.id)?.available) return;
  // The newest report is an addendum exactly if it is also the latest addendum, so comparing the
  // two objects settles the type.
  const type = report === reportFor(consultation, "T06") ? "T06" : "T02";
  // It is queued even if the engine is unconfirmed or paused. The call below sends it at once when
  // nothing holds it up, along with others that are due.
  state.hospitalQueue.push({ hospital, consultation, type, text: caseMessage(state, consultation, type, report) });
  sendQueuedMessages(state);
}

/**
 * Undefined means that nothing is in the way. A pause is left out, because a message sent by hand
 * may still join the queue during one.
 */
function obstacleTo({ hospitalEngines }: State, { id, name }: Hospital): string | undefined {
  const engine = hospitalEngines.get(id);
  if (!engine?.available) return `Messages to ${name} are switched off.`;
  return engine.confirmed ? undefined : `${name} has not confirmed its address yet.`;
}

/** What a pause or a missing confirmation holds up waits for its end. */
export function sendQueuedMessages(state: State): void {
  const isHeldUp = ({ hospital }: HospitalMessage) =>
    obstacleTo(state, hospital) !== undefined || state.hospitalEngines.get(hospital.id)?.paused === true;
  // Due messages leave the queue before the first is sent. One that fails, or whose case is gone,
  // is not put back.
  const due = state.hospitalQueue.filter((message) => !isHeldUp(message));
  state.hospitalQueue = state.hospitalQueue.filter(isHeldUp);
  // A case may have been deleted because it was about the wrong patient.
  for (const message of due) if (state.cases.list().includes(message.consultation)) send(state, message);
}

/** Whoever looks after the hospital's messages is told of one that failed. */
function send(state: State, { hospital, consultation, type, text, by }: HospitalMessage): TieSendAnswer {
  const { id } = consultation;
  const engine = state.hospitalEngines.get(hospital.id);
  // Returns before the journal hears of a start, so that each start there is followed by a success
  // or a failure.
  if (!engine) return notSent(`${hospital.name} has no integration engine.`);
  const told = { person: by, engine: { hospital, message: { type, about: consultation } } };
  state.journal.record({ event: "start_send_case_by_mllp", ...told });
  const answer = transmit(state, engine, `${type} of case ${id}`, text);
  const isSent = answer.result === SENT;
  state.journal.record({ event: isSent ? "send_case_by_mllp_success" : "send_case_by_mllp_failure", ...told });
  if (isSent) return answer;
  // Addresses may be parted by blanks, commas or semicolons: "a@x, b@x;c@x" gives three. Empty
  // pieces are dropped, so an empty setting mails nobody.
  for (const to of engine.notifyEmail.split(/[\s,;]+/).filter(Boolean)) {
    const subject = `A message to ${hospital.name} failed`;
    state.outbox.send({ by: "email", to, subject, text: `The message ${type} of case ${id}: ${answer.info}` });
  }
  return answer;
}

/**
 * Shared by transmit, which answers with it, and send, which compares against it.
 */
const SENT = "Sent";

/** Nothing leaves this machine: the outbox shows it. Only where no address can be, nobody answers. */
export function transmit(
  { outbox }: State,
  { ip, port }: Pick<TieSettings, "ip" | "port">,
  subject: string,
  text: string,
): TieSendAnswer {
  const to = `${ip}:${port}`;
  // No part of an IPv4 address can exceed 255, so one that begins with 999 serves to show a
  // failure.
  if (ip.startsWith("999")) return notSent(`Nobody answers at ${to}.`);
  outbox.send({ by: "engine", to, subject, text });
  return { result: SENT, info: `${subject} to ${to}` };
}

/**
 * Only builds the answer; journal and mails are left to send.
 */
export const notSent = (info: string): TieSendAnswer => ({ result: "Not sent", info });

/** At once, or with the others that wait. */
export function sendByHand(
  state: State,
  hospital: Hospital,
  { caseId, type, isAtOnce, by }: { caseId: string; type: TieMessageType; isAtOnce: boolean; by: Person },
): TieSendAnswer {
  const consultation = state.cases.withId(Number(caseId));
  if (!consultation) return notSent(`There is no case ${caseId}.`);
  // Limited to this hospital, so that it is never sent what another one reported.
  const report = reportFor(consultation, type, hospital.id);
  if (!report) return notSent(whyNothing(consultation, type, hospital));
  const obstacle = obstacleTo(state, hospital);
  if (obstacle) return notSent(obstacle);
  // A pause refuses only what is to go at once; otherwise the message waits for its end.
  if (isAtOnce && state.hospitalEngines.get(hospital.id)?.paused) {
    return notSent(`Messages to ${hospital.name} are paused.`);
  }
  const message = { hospital, consultation, type, text: caseMessage(state, consultation, type, report), by };
  if (isAtOnce) return send(state, message);
  // Nothing is sent from here: the message waits until sendQueuedMessages next runs.
  state.hospitalQueue.push(message);
  return { result: "Queued", info: `${type} of case ${consultation.id} to ${hospital.name}` };
}

function whyNothing({ id, choice, exchange }: Case, type: TieMessageType, { id: hospitalId, name }: Hospital): string {
  // The case's present choice counts as well as those of its reports, so a hospital that reported
  // before the case moved on is still told that the case is its own.
  const choices = [choice, ...exchange.reports.map((report) => report.choice)];
  const isTheirs = choices.some((one) => one?.service.hospitalId === hospitalId);
  if (!isTheirs) return `Case ${id} is not a case of ${name}.`;
  return `Case ${id} has no ${type === "T06" ? "addendum" : "report"} of ${name} yet.`;
}
