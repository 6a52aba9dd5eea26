/*
 * Turns a stored job into what the outside sees of it, and words the differences between two such
 * descriptions for the log. describeJob replaces ids by named organisations, hides the password
 * and adds a version; changesBetween then compares two results field by field. LABELS steers both:
 * its keys go into the version and decide which changes are reported. A job is altered in place
 * when saved, so the earlier description has to be taken before that.
 */
import { isDeepStrictEqual } from "node:util";
import dayjs from "dayjs";
import type {
  ReportScope,
  ScheduledReportConfig,
} from "../../../../src/js/common/records/administration/ScheduledReportConfig";
import type { Id } from "../../../../src/js/common/records/people/UserRecord";
import { humanise } from "../../../../src/js/common/utils/texts/humanise";
import { PRESENT, PREVIOUS } from "../../../../src/js/common/utils/times/getConfigPeriod";
import { versionOf } from "../../../recordVersion";
import type { Organisation, OrganisationKind } from "../../people/organisations";
import type { State } from "../../State";
import type { JobSettings } from "./jobSettings";
import type { ReportJob } from "./ReportJobs";
import { UNITS } from "./schedule";
import { PLACEHOLDER } from "./sftp";

export const titleOf = ({ reportDataType }: JobSettings): string => humanise(reportDataType);

/** Services first. */
export function organisationsOf(state: State, settings: JobSettings): Organisation[] {
  const { selectedServiceIds, selectedPracticeIds } = settings;
  return [...found(state, "service", selectedServiceIds), ...found(state, "practice", selectedPracticeIds)];
}

/**
 * An id without an organisation vanishes from the result without an error, so the list can be
 * shorter than the ids.
 */
const found = ({ organisations }: State, kind: OrganisationKind, ids: number[]): Organisation[] =>
  ids.flatMap((id) => organisations.find({ kind, id }) ?? []);

/** It has gone there since it was chosen: those who get the report have no claim on its figures and patients any more. */
export function isInOtherGroup({ services }: State, { selectedCcgIds }: JobSettings, place: Organisation): boolean {
  // A service belongs to the group of its hospital, a practice to those in its own ccgIds. With
  // group 3 selected, a practice in 3 and 5 still fits, while one in 5 alone counts as moved. A
  // place without any group counts as moved, too.
  const hospital = services.hospitals().find(({ id }) => id === place.hospitalId);
  const groups = hospital ? [Number(hospital.parentCcg)] : (place.ccgIds ?? []);
  return !groups.some((id) => selectedCcgIds.includes(id));
}

type DescribedJob = ScheduledReportConfig & ReportScope & { id: Id };

export function describeJob(state: State, { id, settings, agreements, lastSent, nextSend }: ReportJob): DescribedJob {
  const { selectedCcgIds, selectedServiceIds, selectedPracticeIds, sftpPwd } = settings;
  // The password leaves here only as PLACEHOLDER, and stays out if none is set. Two descriptions
  // therefore look alike after a change of password, which is why storeJob compares the passwords
  // itself.
  const job = {
    ...settings,
    ...(sftpPwd && { sftpPwd: PLACEHOLDER }),
    id,
    lastSent,
    nextSend,
    confirmed: agreements.every(({ isConfirmed }) => isConfirmed),
    ccgs: found(state, "ccg", selectedCcgIds).map(({ id: ccgId, name }) => ({ id: ccgId, name })),
    hospitalDepartments: found(state, "service", selectedServiceIds).map(({ id: serviceId, name, hospitalName }) => ({
      id: serviceId,
      name,
      parentName: hospitalName ?? "",
    })),
    practices: found(state, "practice", selectedPracticeIds).map(({ id: practiceId, name, ccgIds }) => ({
      id: practiceId,
      name,
      parentName: state.organisations.ccgsOf(ccgIds)[0]?.name ?? "",
    })),
  };
  // The fields named for the version are those of the log. The id, lastSent, nextSend and the
  // password are not among them.
  return { ...job, version: versionOf(job, Object.keys(LABELS) as (keyof typeof LABELS)[]) };
}

/** In the words of the log, as those of the form. */
const LABELS: Partial<Record<keyof DescribedJob, string>> = {
  ccgs: "Parent ICB",
  hospitalDepartments: "Services",
  practices: "Practices",
  reportDataType: "Report type",
  includePatient: "Includes PID",
  communicationMethod: "Send via",
  emails: "Emails",
  confirmEmail: "Confirm email",
  meshMailboxId: "MailBox ID",
  meshWorkflowId: "Workflow ID",
  meshSubject: "Subject",
  meshOdsCode: "ODS Code",
  sftpIp: "Host",
  sftpPort: "Port",
  sftpUsername: "Username",
  sftpPath: "Upload path",
  dateType: "Frequency",
  cadence: "Every",
  sendDate: "Send date",
  sendDay: "Send day",
  fromDate: "Period from",
  toDate: "Period to",
  dateRange: "Period",
};

export function changesBetween(before: DescribedJob, now: DescribedJob): string[] {
  // Missing and null count as the same, so a field that merely goes from one to the other is no
  // change. Each entry gives the new value alone, in the words of WORDS if it has some for the
  // field, otherwise by inWords.
  return (Object.entries(LABELS) as [keyof DescribedJob, string][])
    .filter(([key]) => !isDeepStrictEqual(before[key] ?? null, now[key] ?? null))
    .map(([key, label]) => `${label}: ${WORDS[key]?.(now) ?? inWords(now[key])}`);
}

/** Of what is kept as a code. */
const WORDS: Partial<Record<keyof DescribedJob, (job: DescribedJob) => string | undefined>> = {
  reportDataType: ({ reportDataType = "" }) => humanise(reportDataType),
  dateType: ({ dateType = "" }) => humanise(dateType),
  // Day 1 gives Monday and day 7 Sunday, as dayjs runs on into the next week. For months the
  // result is undefined, and the bare number is shown.
  sendDay: ({ dateType, sendDay }) =>
    dateType === "Weeks" && sendDay ? dayjs().day(sendDay).format("dddd") : undefined,
  dateRange({ dateType, dateRange }) {
    // A single report has its dateRange as null, so leaving it to inWords yields "none".
    if (!dateType || dateType === "OneTime") return undefined;
    const unit = UNITS[dateType];
    // PREVIOUS and PRESENT are markers, not amounts, and must be caught before the last case,
    // which would print them as a count. A real amount such as 3 becomes "last 3", followed by the
    // unit in the plural.
    if (dateRange === PREVIOUS) return `previous ${unit}`;
    return dateRange === PRESENT ? `this ${unit}` : `last ${dateRange} ${unit}s`;
  },
};

function inWords(value: DescribedJob[keyof DescribedJob]): string {
  // Only these three are "none": false and 0 are real values, and a plain test for falsy ones
  // would swallow them.
  if (value === undefined || value === null || value === "") return "none";
  if (typeof value === "boolean") return value ? "yes" : "no";
  // Organisations are listed by name, e-mail addresses as they are. An empty list joins to an
  // empty text and so becomes "none".
  if (Array.isArray(value))
    return value.map((each) => (typeof each === "object" ? each.name : each)).join(", ") || "none";
  return String(value);
}
