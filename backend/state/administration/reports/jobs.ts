/*
 * Creates, changes and deletes report jobs, and records each of these in the journal. saveJob
 * reads the form and passes the settings on to storeJob, which settles the next time of sending,
 * closes open runs, swaps the settings and asks for the consents that are needed. The order
 * matters, because a stored job is overwritten in place: whatever needs the old settings has to
 * come first.
 */
import { isDeepStrictEqual } from "node:util";
import type { Person } from "../../people/people";
import { Refusal } from "../../Refusal";
import type { State } from "../../State";
import { askRecipients } from "./agreements";
import { changesBetween, describeJob } from "./describeJob";
import { type JobSettings, jobSettingsIn } from "./jobSettings";
import type { ReportJob } from "./ReportJobs";
import { endPending } from "./runs";
import { nextSendOf, type Schedule } from "./schedule";
import { withPassword } from "./sftp";

/** A new report, or a stored one as it is to be from now on. */
export function saveJob(state: State, manager: Person, id: string, given: unknown): void {
  // An empty id stands for a new report.
  const former = id ? state.reportJobs.withId(id) : undefined;
  storeJob(state, manager, withPassword(jobSettingsIn(state, given), former), former);
}

export function storeJob(state: State, manager: Person, settings: JobSettings, former?: ReportJob): ReportJob {
  const isRescheduled = !former || !isDeepStrictEqual(timesOf(former.settings), timesOf(settings));
  // Unchanged times keep the stored nextSend, so correcting an address does not shift the next
  // report. The refusal below comes before anything is altered.
  const nextSend = isRescheduled ? nextSendOf(settings, Date.now()) : former.nextSend;
  // Of a single report whose day is over, nothing would come any more.
  if (nextSend === undefined) throw new Refusal(400, "Please select a later day to send the report.");
  const before = former && describeJob(state, former);
  const isNewPassword = former !== undefined && former.settings.sftpPwd !== settings.sftpPwd;
  // Has to run before the settings are replaced: it still delivers to those who have confirmed,
  // and that must happen on the old terms.
  if (former) endPending(state, former, "The report has been changed.");
  // A stored job stays the same object, on which open confirmations and links to its files depend.
  const job = Object.assign(former ?? state.reportJobs.add(settings), { settings, nextSend });
  askRecipients(state, job);
  const changes = before && changesBetween(before, describeJob(state, job));
  const password = isNewPassword && settings.sftpPwd ? ["Password changed"] : [];
  noteChange(state, manager, job, changes ? [...changes, ...password].join("; ") || "saved unchanged" : "created");
  return job;
}

/** When it is sent, and nothing else. */
const timesOf = (schedule: Schedule): unknown[] =>
  schedule.dateType === "OneTime" ? [schedule.sendDate] : [schedule.dateType, schedule.cadence, schedule.sendDay];

export function removeJob(state: State, manager: Person, job: ReportJob): void {
  // Links to files of this job and open confirmations end with this, as both look for the job in
  // the list.
  state.reportJobs.remove(job);
  noteChange(state, manager, job, "deleted");
}

function noteChange({ journal }: State, person: Person, { id }: ReportJob, words: string): void {
  journal.record({ event: "change_report", person, change: `Report ${id}: ${words}` });
}
