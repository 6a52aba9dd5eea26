/*
 * Sets up scheduled reports with a believable past. Small constants for scope, delivery and rhythm
 * are spread together into settings; addScheduledReports turns these into jobs and works backwards
 * from the next sending date to place their runs, agreements and journal entries. addAwaited then
 * adds two more through storeJob, whose agreements are not all confirmed. The order of the spreads
 * matters throughout, since a later key replaces an earlier one.
 */
import dayjs from "dayjs";
import type { ReportDelivery } from "../../src/js/common/records/administration/ScheduledReportConfig";
import { SHOWN_DATE } from "../../src/js/common/utils/times/dates";
import { recipientsOf, termsOf } from "../state/administration/reports/agreements";
import type { JobSettings } from "../state/administration/reports/jobSettings";
import { storeJob } from "../state/administration/reports/jobs";
import { sendByHand } from "../state/administration/reports/runs";
import { nextSendOf, UNITS } from "../state/administration/reports/schedule";
import { SFTP_HOST } from "../state/administration/reports/sftp";
import type { Person } from "../state/people/people";
import type { State } from "../state/State";
import { hoursAgo } from "./caseParts";
import { ORGANISATIONS, SERVICES } from "./organisations";
import { demoPerson } from "./people";

const { northmoor, eastvale, abbeyLane, brookStreet } = ORGANISATIONS;
const { dermatology, cardiology, respiratory, neurology } = SERVICES;

const ofNorthmoor = {
  selectedCcgIds: [northmoor.id],
  selectedServiceIds: [dermatology.id, cardiology.id],
  selectedPracticeIds: [],
  includePatient: false,
};
/**
 * Takes over the empty practice list and includePatient: false, and replaces the rest.
 */
const ofEastvale = {
  ...ofNorthmoor,
  selectedCcgIds: [eastvale.id],
  selectedServiceIds: [respiratory.id, neurology.id],
};
const ofPractices = {
  ...ofNorthmoor,
  selectedServiceIds: [],
  selectedPracticeIds: [abbeyLane.id, brookStreet.id],
};

const byEmail = (...names: string[]) => ({
  communicationMethod: "Email" as const,
  emails: names.map((name) => `${name}@nhs.net`),
});
/**
 * No list of emails here: the address for confirming stands in a field of its own.
 */
const mesh = {
  communicationMethod: "MESH" as const,
  emails: null,
  confirmEmail: "northmoor.information@nhs.net",
  meshMailboxId: `${abbeyLane.odsCode}HC001`,
  meshWorkflowId: "SCHEDULED_REPORT",
  meshSubject: "People at the practices",
  meshOdsCode: abbeyLane.odsCode,
};
/**
 * Only methods whose name begins with SFTP are accepted. The host varies, the account is the same.
 */
const sftp = (communicationMethod: Extract<ReportDelivery, `SFTP${string}`>, sftpIp: string) => ({
  communicationMethod,
  emails: null,
  confirmEmail: "eastvale.analytics@nhs.net",
  ...{ sftpIp, sftpPort: "22", sftpUsername: "eastvale", sftpPwd: "eastvale-demo", sftpPath: "/reports" },
});

/**
 * The literal types matter: with a plain string as dateType, the settings would not fit CONFIRMED,
 * nor could UNITS be indexed with them.
 */
const daily = { dateType: "Days", cadence: 1, sendDay: null, dateRange: 7 } as const;
const weekly = { dateType: "Weeks", cadence: 1, sendDay: 1, dateRange: -1 } as const;
/**
 * A default that entries adjust by writing their own value after it, such as cadence: 3 for every
 * third month or sendDay: 15.
 */
const monthly = { dateType: "Months", cadence: 1, sendDay: 1, dateRange: -1 } as const;

/** All have been confirmed; each with what came of its latest runs, the first one first. */
const CONFIRMED: {
  settings: JobSettings & { dateType: keyof typeof UNITS };
  /**
   * null stands for a run that went well, a text for the fault that stopped it.
   */
  runs: (string | null)[];
  /**
   * Gives the runs an older shape: manually is null instead of false, and the addresses also stand
   * joined in one email field.
   */
  isOld?: boolean;
}[] = [
  {
    settings: { ...ofNorthmoor, ...byEmail("northmoor.performance"), ...monthly, reportDataType: "CasesBySpecialist" },
    runs: [null, null, "The mailbox is full."],
    isOld: true,
  },
  {
    settings: {
      ...{ ...ofNorthmoor, ...byEmail("northmoor.performance", "dermatology.office"), ...weekly, includePatient: true },
      reportDataType: "CompleteIncompleteCases",
    },
    runs: [null, null],
  },
  { settings: { ...ofPractices, ...mesh, ...monthly, cadence: 3, reportDataType: "UserReport" }, runs: [null] },
  {
    settings: { ...ofEastvale, ...sftp("SFTP", SFTP_HOST), ...daily, reportDataType: "CallsFailed" },
    runs: [null, "The server did not answer.", null],
  },
  {
    settings: {
      ...ofEastvale,
      ...byEmail("eastvale.performance"),
      ...monthly,
      sendDay: 15,
      reportDataType: "UserRating",
    },
    runs: [null],
  },
  {
    settings: {
      ...{ ...ofEastvale, ...sftp("SFTP/HSCN", "10.24.8.40"), ...weekly, cadence: 2, sendDay: 5 },
      reportDataType: "CallsNotConnectedOnFirstAttempt",
    },
    runs: ["Nobody answers at 10.24.8.40:22."],
  },
];

/** Of eight reports all but two are under way: nobody has confirmed one, and one still waits for a recipient. */
export function addScheduledReports(state: State): void {
  const manager = demoPerson(state, "reporting");
  for (const [index, { settings, runs, isOld }] of CONFIRMED.entries()) {
    const job = state.reportJobs.add(settings);
    const now = Date.now();
    // Without a next date the present takes its place, so that the runs can still be counted back
    // from something.
    job.nextSend = nextSendOf(settings, now) ?? now;
    const terms = termsOf(settings);
    // Counts back from the next sending, one cadence per run. With two weekly runs, run 0 is two
    // weeks before it and run 1 one week before. With a cadence of 3 months, a single run lies
    // three months back.
    const timeOf = (run: number) => {
      const times = (runs.length - run) * settings.cadence;
      return dayjs(job.nextSend).subtract(times, UNITS[settings.dateType]).valueOf();
    };
    // Run -1 is one step before the first run, so the job was created before it ever ran. The
    // agreements are dated like the latest run.
    const [created, mailed] = [timeOf(-1), timeOf(runs.length - 1)];
    const addresses = recipientsOf(settings);
    job.agreements = addresses.map((address) => ({ address, terms, isConfirmed: true, mailed }));
    // The single fault text decides success, the description and the status of all recipients, so
    // these can't contradict each other.
    job.runs = runs.map((fault, run) => ({
      id: state.reportJobs.newRunId(),
      ...{ begun: timeOf(run), due: timeOf(run), spend: 40_000 * (index + 1) },
      ...{ method: settings.communicationMethod, manually: isOld ? null : false },
      ...{ success: fault === null, description: fault ?? undefined },
      ...(isOld && { email: addresses.join(", ") }),
      recipients: addresses.map((email) => ({
        email,
        status: fault === null ? "Success" : "Failure",
        description: fault ?? "",
      })),
    }));
    // The latest run that went well, not the latest of all: with two good runs and a failed third
    // it is the second. If none succeeded, it stays undefined.
    job.lastSent = job.runs.findLast(({ success }) => success)?.begun;
    state.journal.datedBack(created, () =>
      state.journal.record({ event: "change_report", person: manager, change: `Report ${job.id}: created` }),
    );
  }
  state.journal.datedBack(hoursAgo(3), () => addAwaited(state, manager));
}

function addAwaited(state: State, manager: Person): void {
  const day = (days: number) => dayjs().add(days, "day").format(SHOWN_DATE);
  // Nobody confirms this one. It is to be sent once, ten days from now, over fixed dates from 90
  // days ago until yesterday, hence no dateRange.
  storeJob(state, manager, {
    ...{ ...ofNorthmoor, ...byEmail("northmoor.audit"), reportDataType: "VisitsClicksOnSignposting" },
    ...{ dateType: "OneTime", sendDate: day(10), fromDate: day(-90), toDate: day(-1), dateRange: null },
  });
  const waiting = { ...ofEastvale, ...byEmail("eastvale.performance", "eastvale.governance"), ...daily };
  const job = storeJob(state, manager, { ...waiting, reportDataType: "CompleteIncompleteCasesByCompletionDate" });
  // Confirms the first of two recipients and leaves the second waiting. This comes before
  // sendByHand, so that somebody has agreed by the time of sending.
  for (const agreement of job.agreements.slice(0, 1)) agreement.isConfirmed = true;
  sendByHand(state, job);
}
