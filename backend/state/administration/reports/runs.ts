/*
 * Carries out the sending of reports and keeps a record of each run. begin opens a run with one
 * pending recipient for each agreement, sendPending delivers to those who have confirmed, and end
 * closes the run once nobody is pending. A run is open as long as its success is null, and that is
 * how the later steps find it. sendDueReports has to be called again and again, since each call
 * also serves those who have confirmed in the meantime.
 */
import dayjs from "dayjs";
import type { ReportConfigRunRecord } from "../../../../src/js/common/records/administration/ScheduledReportConfig";
import { DATE_TIME_FORMAT } from "../../../../src/js/common/utils/times/dates";
import { Refusal } from "../../Refusal";
import type { State } from "../../State";
import { deliverFile } from "./delivery";
import type { Recipient, ReportJob, Run } from "./ReportJobs";
import { reportFile } from "./reportFile";
import { nextSendOf, type Schedule } from "./schedule";

/** Makes and sends what is due. Whoever has not confirmed a report yet gets it as soon as they do. */
export function sendDueReports(state: State): void {
  const now = Date.now();
  for (const job of state.reportJobs.list()) {
    sendPending(state, job);
    if (job.nextSend === undefined || job.nextSend > now) continue;
    // This only opens the run: its files go out in sendPending at the next call of sendDueReports.
    begin(state, job, lastDue(job.settings, job.nextSend, now), false);
    job.nextSend = nextSendOf(job.settings, now, job.nextSend);
  }
}

/** Of the times that a sleeping machine has missed, the latest: older figures are of less use. */
function lastDue(schedule: Schedule, due: number, now: number): number {
  // For a weekly report due on the 1st and looked at on the 16th, this passes the 8th and the
  // 15th; the 22nd is still to come, so the 15th is taken. It ends because each step must give a
  // later time or undefined.
  const next = nextSendOf(schedule, due, due);
  return next === undefined || next > now ? due : lastDue(schedule, next, now);
}

/** At once, for the present period or that of a former run. Whoever sends it is told what has failed. */
export function sendByHand(state: State, job: ReportJob, runId?: string): void {
  // Without a runId nothing is found, and the present time is used below; only an id that fits no
  // run is refused.
  const former = job.runs.find(({ id }) => String(id) === runId);
  if (runId && !former) throw new Refusal(404, "There is no such run of this report.");
  const isAwaited = job.agreements.some(({ isConfirmed }) => isConfirmed);
  if (!isAwaited) throw new Refusal(409, "Nobody has confirmed this report yet: it is sent only to those who have.");
  const { recipients, method } = begin(state, job, former?.due ?? Date.now(), true);
  // Needed because begin delivers nothing of the new run. The recipients taken from it are the
  // very objects whose status is changed here, so they can be read right afterwards.
  sendPending(state, job);
  // Those who have not confirmed are still pending and do not count as missed.
  const missed = recipients.filter(({ status }) => status === "Failure");
  if (missed.length === 0) return;
  const names = method === "Email" ? ` to ${missed.map(({ email }) => email).join(", ")}` : "";
  throw new Refusal(409, `The report was not sent${names}: ${missed[0]?.description}`);
}

function begin(state: State, job: ReportJob, due: number, manually: boolean): Run {
  // Closes earlier runs before the new one is added, so that nobody gets an old report after a
  // newer one.
  endPending(state, job, "Not confirmed before the next report.");
  const recipients = job.agreements.map(({ address: email, isConfirmed }): Recipient => {
    return { email, status: "Pending", description: isConfirmed ? "On its way." : "Not confirmed yet." };
  });
  const run: Run = {
    id: state.reportJobs.newRunId(),
    begun: Date.now(),
    due,
    manually,
    recipients,
    method: job.settings.communicationMethod,
    success: null,
    description: recipients.find(({ description }) => description.startsWith("Not"))?.description,
  };
  job.runs.push(run);
  return run;
}

const isPending = ({ status }: Recipient): boolean => status === "Pending";

function sendPending(state: State, job: ReportJob): void {
  for (const run of job.runs.filter(({ success }) => success === null)) {
    for (const recipient of run.recipients.filter(isPending)) {
      // Looked up at each attempt, as a confirmation may have come since the run began. Whoever
      // has none yet stays pending and keeps the run open.
      const agreement = job.agreements.find(({ address }) => address === recipient.email);
      if (!agreement?.isConfirmed) continue;
      // The file is made at the moment of delivery, for each recipient anew, but for the period of
      // the run.
      const fault = deliverFile(state, job, recipient.email, reportFile(state, job, run.due));
      Object.assign(
        recipient,
        fault ? { status: "Failure", description: fault } : { status: "Success", description: "" },
      );
      // A failed delivery leaves both times as they were, so they tell of the last success.
      if (!fault) job.lastSent = agreement.mailed = Date.now();
    }
    if (!run.recipients.some(isPending)) end(run);
  }
}

/** What still waits for somebody does so no longer. */
export function endPending(state: State, job: ReportJob, reason: string): void {
  // Those who have confirmed since the last round still get their report; only the rest fail with
  // the given reason.
  sendPending(state, job);
  for (const run of job.runs.filter(({ success }) => success === null)) {
    for (const each of run.recipients.filter(isPending))
      Object.assign(each, { status: "Failure", description: reason });
    end(run);
  }
}

function end(run: Run): void {
  // One failure makes the whole run a failed one, described by the first fault. Without any, the
  // description is cleared, which removes a remaining "Not confirmed yet." The time spent includes
  // the waiting for confirmations.
  const failed = run.recipients.find(({ status }) => status === "Failure");
  Object.assign(run, { success: !failed, description: failed?.description, spend: Date.now() - run.begun });
}

/** Former runs name their addresses in one text. Of other ways than e-mail, nobody asks for the address. */
export function describeRun({ begun, due: _due, recipients, ...run }: Run): ReportConfigRunRecord {
  const isListed = run.method === "Email" && !run.email;
  return {
    ...run,
    dateCreated: dayjs(begun).format(DATE_TIME_FORMAT),
    ...(isListed && { recordEmails: recipients }),
  };
}
