/*
 * Collects the consent that a report needs before it is sent. askRecipients gives every recipient
 * of a job an agreement, and has a confirmation requested where no fitting one exists. What is
 * agreed to is reduced to one string, the terms, so that two settings can be compared as text.
 * job.settings must already be the new ones when askRecipients runs, because recipients, terms and
 * the wording of the question all come from there.
 */
import dayjs from "dayjs";
import type { ReportConfigEmailStatus } from "../../../../src/js/common/records/administration/ScheduledReportConfig";
import { DATE_TIME_FORMAT } from "../../../../src/js/common/utils/times/dates";
import type { State } from "../../State";
import { describeJob, titleOf } from "./describeJob";
import type { JobSettings } from "./jobSettings";
import type { Agreement, ReportJob } from "./ReportJobs";

/** Whoever has been asked the same before is not asked again. */
export function askRecipients(state: State, job: ReportJob): void {
  const terms = termsOf(job.settings);
  // The list is built anew: an agreement survives with its isConfirmed if address and terms are
  // unchanged, so a new frequency or password asks nobody again. One that no longer fits drops
  // out, and with it the power of its confirm().
  job.agreements = recipientsOf(job.settings).map(
    (address) =>
      job.agreements.find((each) => each.address === address && each.terms === terms) ?? ask(state, job, address),
  );
}

/**
 * Emails being null means another way than e-mail; then the one confirmEmail answers for the
 * report.
 */
export const recipientsOf = ({ emails, confirmEmail = "" }: JobSettings): string[] => emails ?? [confirmEmail];

/** Whose data go where. Who else gets them by e-mail is nothing that anybody has to agree to. */
export const termsOf = (settings: JobSettings): string =>
  JSON.stringify([
    settings.selectedServiceIds.toSorted(),
    settings.selectedPracticeIds.toSorted(),
    settings.includePatient,
    settings.communicationMethod,
    placeOf(settings),
  ]);

/** Nothing for e-mails. */
export function placeOf({ communicationMethod, ...settings }: JobSettings): string {
  if (communicationMethod === "Email") return "";
  if (communicationMethod === "MESH") return `the MESH mailbox ${settings.meshMailboxId}`;
  const { sftpUsername, sftpIp, sftpPort, sftpPath } = settings;
  return `${sftpUsername}@${sftpIp}:${sftpPort}, folder "${sftpPath}"`;
}

function ask(state: State, job: ReportJob, address: string): Agreement {
  const { settings } = job;
  const agreement = { address, terms: termsOf(settings), isConfirmed: false, mailed: Date.now() };
  const { hospitalDepartments, practices } = describeJob(state, job);
  const organisations = [...hospitalDepartments, ...practices].map(({ name, parentName }) => `${name} (${parentName})`);
  const content = settings.includePatient ? "It holds patients' NHS numbers." : "It names no patients.";
  state.confirmations.ask({
    to: address,
    subject: `Report: ${titleOf(settings)}`,
    text: `Vornalix is to send this report to ${placeOf(settings) || "you"}. It is about ${organisations.join(", ")}. ${content} Is this right?`,
    confirm() {
      // The question may be answered long after it was put. By then the job can be deleted or the
      // agreement replaced, and such a late answer yields false. Both checks go by object
      // identity, so jobs and agreements have to be changed in place, not copied.
      agreement.isConfirmed = state.reportJobs.list().includes(job) && job.agreements.includes(agreement);
      return agreement.isConfirmed;
    },
  });
  return agreement;
}

export const describeAgreement = ({ address, isConfirmed, mailed }: Agreement): ReportConfigEmailStatus => ({
  email: address,
  confirmed: isConfirmed,
  lastSent: dayjs(mailed).format(DATE_TIME_FORMAT),
});
