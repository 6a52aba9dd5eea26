/*
 * Hands one finished report file to the way of delivery that the job has chosen. E-mail and SFTP
 * put a message with a download link into the outbox, while MESH queues the file itself for a
 * mailbox. A fault comes back as text, which the caller stores as the reason of a failure;
 * undefined means that the message was handed over. Links and mails take their last day from the
 * same calculation, so they agree.
 */
import dayjs from "dayjs";
import { SHOWN_DATE } from "../../../../src/js/common/utils/times/dates";
import type { Upload } from "../../../fields";
import { MAILBOX_ERROR } from "../../practices/transferOfCare";
import type { State } from "../../State";
import { titleOf } from "./describeJob";
import type { ReportJob } from "./ReportJobs";
import { SFTP_HOST } from "./sftp";

/** For how long the link to a report opens it. */
export const REPORT_DAYS = { usual: 30, withPatients: 7 };

/** Answers what has gone wrong. */
export function deliverFile(state: State, job: ReportJob, address: string, file: Upload): string | undefined {
  const { settings } = job;
  const subject = titleOf(settings);
  const { communicationMethod, meshMailboxId: mailbox = "", meshWorkflowId: workflowId = "", meshSubject } = settings;
  if (communicationMethod === "Email") {
    if (isDisabled(state, address)) return "This account is disabled.";
    const text = `The report "${file.name}" can be downloaded until ${lastDayOf(job).format(SHOWN_DATE)}.`;
    state.outbox.send({ by: "email", to: address, subject, text, link: linkTo(state, job, file, address) });
    return undefined;
  }
  if (communicationMethod === "MESH") {
    if (!state.meshQueue.mailboxes.has(mailbox)) return MAILBOX_ERROR;
    state.meshQueue.add({ mailbox, workflowId, subject: meshSubject || subject, file });
    return undefined;
  }
  const { sftpIp, sftpPort, sftpUsername, sftpPath } = settings;
  // Checked before anything enters the outbox: a host other than SFTP_HOST counts as a failure,
  // and no link is made for it.
  if (sftpIp !== SFTP_HOST) return `Nobody answers at ${sftpIp}:${sftpPort}.`;
  const to = `${sftpUsername}@${sftpIp}`;
  state.outbox.send({ by: "upload", to, subject, text: `${sftpPath}/${file.name}`, link: linkTo(state, job, file) });
  return undefined;
}

/** Others than the system's users get reports, too. */
const isDisabled = ({ people }: State, address: string): boolean => people.named(address)?.isDisabled === true;

/** All of it: the mail names the day alone. */
const lastDayOf = ({ settings }: ReportJob) =>
  dayjs()
    .add(settings.includePatient ? REPORT_DAYS.withPatients : REPORT_DAYS.usual, "day")
    .endOf("day");

/** It ends with the job, too, and for a reader with their account. */
function linkTo(state: State, job: ReportJob, file: Upload, reader = ""): string {
  // Fixed when the link is made. On 1 March a usual report gets the end of 31 March, one with
  // patients the end of 8 March.
  const end = lastDayOf(job);
  // A function, not a value: job and account are looked up at each call, so deleting the job or
  // disabling the reader ends links already sent.
  const isOver = () => end.isBefore(Date.now()) || !state.reportJobs.list().includes(job) || isDisabled(state, reader);
  const code = state.linkedFiles.add(file, isOver);
  return `/api/admin/downloadFile/${code}`;
}
