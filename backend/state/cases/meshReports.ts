/*
 * Sends the report of a case as a PDF to a practice's MESH mailbox: for the first time, again on
 * request, or as a test. Sending a case goes through one function, which queues the message and
 * notes it on the case and in the journal; a test without a real case queues its own page instead.
 * A repeat starts from such a journal entry, but takes only the case from it and looks the mailbox
 * up afresh.
 */
import type { ToCSettings } from "../../../src/js/common/records/practices/PracticeToCIntegrationConfig";
import { textPages } from "../files/textPages";
import type { Entry } from "../journal";
import type { Person } from "../people/people";
import { awaitsOwner, MAILBOX_ERROR, openMailbox, settingsOf } from "../practices/transferOfCare";
import type { State } from "../State";
import type { Case } from "./Case";
import { textOfCase } from "./caseText";
import { DEFAULT_CASE, isDefaultCase } from "./defaultCase";
import { titleFor } from "./deliveredReports";

/** To the mailbox of the practice that asked, if it gets its reports so: at once, or when its owner has agreed. */
export function sendToPractice(state: State, consultation: Case): void {
  const { practice } = consultation.patient;
  if (awaitsOwner(state, practice)) {
    // Keyed by case, so a second report that comes before the owner agrees replaces the stored
    // call, and the case goes out once. That call runs this whole function again: settings, case
    // and latest report are read then, not now.
    const waiting = state.tocWaiting.get(practice.id) ?? new Map<Case, () => void>();
    state.tocWaiting.set(
      practice.id,
      waiting.set(consultation, () => sendToPractice(state, consultation)),
    );
    return;
  }
  const settings = openMailbox(state, practice);
  // The writer of the latest report stands in the journal as the sender, also when the sending had
  // to wait.
  const person = consultation.exchange.reports.at(-1)?.entry.person;
  // It may have been deleted while it waited.
  if (!settings || !state.cases.withId(consultation.id)) return;
  sendOverMesh(state, consultation, settings, { event: "send_report_over_mesh", person });
}

/** Answers what stands against it. A mailbox that has changed meanwhile gets it, and never the former one. */
export function sendAgain(state: State, person: Person, messageId: string): string | undefined {
  const message = state.journal.list().find(({ id, mesh }) => mesh && String(id) === messageId);
  // Tests without a real case are journalled without a consultation, so they end here as well.
  if (!message?.consultation) return "There is no such message.";
  const consultation = state.cases.withId(message.consultation.id);
  if (!consultation) return "This case has been deleted.";
  const settings = openMailbox(state, consultation.patient.practice);
  if (!settings) return "This practice does not get reports over MESH at the moment.";
  // The text is made anew from the case as it is now, not copied from the earlier message. The new
  // entry names whoever asked for the repeat.
  sendOverMesh(state, consultation, settings, { event: "resend_report_over_mesh", person });
  return undefined;
}

/**
 * Just these three fields, so that both a practice's settings and the fields of a test can serve
 * as the address.
 */
type Address = Pick<ToCSettings, "meshMailboxId" | "workflowId" | "notifyEmail">;

function sendOverMesh(
  state: State,
  consultation: Case,
  { meshMailboxId: mailbox, workflowId, notifyEmail }: Address,
  reason: Pick<Entry, "event" | "person">,
): void {
  const { id, exchange, patient } = consultation;
  const subject = `${titleFor(consultation, mailbox)} of case ${id}`;
  const file = textPages(`${subject}.pdf`, subject, textOfCase(consultation, { withAnswers: true }));
  state.meshQueue.add({ mailbox, workflowId, subject, file });
  // Tied to the latest report at this moment; a report written later is not covered by this
  // delivery.
  exchange.deliveries.push({
    at: state.journal.now,
    to: mailbox,
    report: exchange.reports.at(-1),
    type: "ReferrerPractice",
  });
  // The `mesh` part is what lets `sendAgain` find this entry, and `consultation` what leads it
  // back to the case.
  state.journal.record({ ...reason, consultation, organisation: patient.practice, mesh: { mailbox, workflowId } });
  if (!notifyEmail) return;
  const text = `The report of case ${id} is on its way to the MESH mailbox ${mailbox}.`;
  state.outbox.send({ by: "email", to: notifyEmail, subject: `${subject}: sent over MESH`, text });
}

const PATIENT_FIELDS = ["firstName", "lastName", "dob", "gender", "postalCode"] as const;
export const TEST_FIELDS = [
  ...(["practiceId", "meshMailboxId", "workflowId", "notifyEmail", "caseId", "nhsNumber"] as const),
  ...PATIENT_FIELDS,
];

type Test = Record<(typeof TEST_FIELDS)[number], string>;

/** A real patient's report goes nowhere but to the mailbox that the patient's own practice has confirmed. */
export function sendTest(
  state: State,
  person: Person,
  test: Test,
): { success: boolean; error?: string; message?: string } {
  const { practiceId, meshMailboxId: mailbox, workflowId, caseId, firstName, lastName } = test;
  if (!state.meshQueue.mailboxes.has(mailbox)) return { success: false, error: MAILBOX_ERROR };
  // A patient who is called like an error stands for it.
  if (/^\d+$/.test(firstName))
    return { success: false, message: `The mailbox answered with ${lastName} ${firstName}.` };
  const event = "test_mesh_mailbox";
  if (!isDefaultCase(caseId)) {
    const consultation = state.cases.withId(Number(caseId));
    const settings = consultation && settingsOf(state, consultation.patient.practice);
    const isConfirmed = settings?.mailboxConfirm === true && settings.meshMailboxId === mailbox;
    // An unknown case, another practice's settings, an unconfirmed or different mailbox and a case
    // without a report all get the same answer. The mailbox has to equal the confirmed one
    // exactly, because the next step sends to the address typed into the test.
    if (!isConfirmed || String(settings.id) !== practiceId || !consultation?.exchange.report) {
      const message = "Only reports of this practice can be sent, and only to the mailbox that it has confirmed.";
      return { success: false, message };
    }
    // Workflow and notification address come from the test, not from the practice's settings. The
    // delivery is noted on the case like that of an ordinary report.
    sendOverMesh(state, consultation, test, { event, person });
    return { success: true };
  }
  // One line for each field that was filled in; if none was, the page names the default case, so
  // that it is not blank.
  const patient = [test.nhsNumber, ...PATIENT_FIELDS.map((field) => test[field])].filter(Boolean).join("\n");
  const file = textPages("Test.pdf", "Test report", patient || `Case ${DEFAULT_CASE}`);
  state.meshQueue.add({ mailbox, workflowId, subject: "Test report", file });
  state.journal.record({ event, person, mesh: { mailbox, workflowId } });
  return { success: true };
}
