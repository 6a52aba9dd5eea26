/*
 * Puts messages about a case into the outbox, as email or text. The state of the case is checked
 * before anything is sent: a reminder that does not apply returns false, while the other senders
 * throw a Refusal with a status and a reason for the caller.
 */
import type { Case } from "./Case";
import { answersFor } from "./caseAccess";
import { Refusal } from "./Refusal";
import type { State } from "./State";
import { EMAIL_DOMAINS } from "./userRecord";

/** Whoever holds the case is reminded of it, or else everybody who could claim it. */
export function remindSpecialists(state: State, { id, stage, choice, specialist }: Case): boolean {
  if (stage !== "outstanding" || !choice) return false;
  const team = state.people.list().filter((person) => answersFor(state, person, choice));
  // A holder is reminded alone. With no holder and nobody who answers for the service the loop
  // sends nothing, yet the result is true: it tells that the case was outstanding, not that mail
  // went out.
  for (const { username } of specialist ? [specialist] : team) {
    const text = `Case ${id} (${choice.service.name}) still waits for its report.`;
    state.outbox.send({ by: "email", to: username, subject: `Reminder: case ${id}`, text });
  }
  return true;
}

export function mailReport({ outbox }: State, { id, report }: Case, to: string): void {
  if (!report) throw new Refusal(404, "This case has no report yet.");
  if (!isSecureAddress(to)) throw new Refusal(400, "This address is not in a secure NHS domain.");
  outbox.send({ by: "email", to, subject: `Report of case ${id}`, text: `The report of case ${id} is attached.` });
}

/** The link unlocks the files that go with the case. */
export function mailAccessCode({ outbox }: State, { id, specialist }: Case): void {
  if (!specialist) throw new Refusal(400, "No specialist holds this case yet.");
  const text = `The files of case ${id} are unlocked.`;
  outbox.send({ by: "email", to: specialist.username, subject: `Shared files of case ${id}`, text });
}

/** The patient's own copy. */
export function textReport({ outbox }: State, { id, report }: Case, to: string): void {
  if (!report) throw new Refusal(404, "This case has no report yet.");
  outbox.send({ by: "text", to, text: `The specialist's report of your case ${id} is ready for you to read.` });
}

export function isSecureAddress(address: string): boolean {
  const [, domain = ""] = /^[^@\s]+@([^@\s]+)$/.exec(address.trim().toLowerCase()) ?? [];
  // The whole domain has to equal an entry, so a subdomain of a listed one needs its own. Entries
  // must be in lower case to be found.
  return EMAIL_DOMAINS.includes(domain);
}
