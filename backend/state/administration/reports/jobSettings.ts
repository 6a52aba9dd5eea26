/*
 * Reads the raw form of a report into JobSettings, or refuses it with a message for the user.
 * jobSettingsIn puts together four parts: the scope, the delivery, the schedule and the report
 * type. Each reader checks its own fields and leaves through incomplete, which throws, so settings
 * that come back have passed all of the checks. Nothing is stored here, and a refusal leaves the
 * state as it was.
 */
import dayjs, { type Dayjs } from "dayjs";
import type {
  ReportDataType,
  ReportDateType,
  ReportDelivery,
  ReportScope,
  ScheduledReportConfig,
} from "../../../../src/js/common/records/administration/ScheduledReportConfig";
import { SHOWN_DATE } from "../../../../src/js/common/utils/times/dates";
import { textList, texts } from "../../../fields";
import { oneOf, optional } from "../../../readers";
import { isSecureAddress } from "../../cases/caseMails";
import type { OrganisationKind } from "../../people/organisations";
import { Refusal } from "../../Refusal";
import type { State } from "../../State";
import type { Schedule } from "./schedule";

const MESH_FIELDS = ["meshMailboxId", "meshWorkflowId", "meshSubject", "meshOdsCode"] as const;
const SFTP_FIELDS = ["sftpIp", "sftpPort", "sftpUsername", "sftpPwd", "sftpPath"] as const;

/** What each way of delivery needs to know. */
const DELIVERIES = { Email: [], MESH: MESH_FIELDS, SFTP: SFTP_FIELDS, "SFTP/HSCN": SFTP_FIELDS } as const;

/** The others may stay empty. */
const OPTIONAL: string[] = ["meshOdsCode", "sftpPath"];

/**
 * The fields of all ways together; which of them are filled depends on the communicationMethod.
 */
type Address = Pick<ScheduledReportConfig, (typeof MESH_FIELDS)[number] | (typeof SFTP_FIELDS)[number]>;

type Delivery = Address & {
  communicationMethod: ReportDelivery;
  /** Whoever gets it by e-mail; null for all other ways, which somebody else confirms. */
  emails: string[] | null;
  /**
   * Set for the ways whose emails are null, and the only address that is then asked to agree.
   */
  confirmEmail?: string;
};

type JobScope = Record<Extract<keyof ReportScope, `selected${string}`>, number[]> & { includePatient: boolean };

/** Of a report that can be made and sent. */
export type JobSettings = JobScope &
  Delivery &
  Schedule &
  Pick<ScheduledReportConfig, "fromDate" | "toDate"> & { dateRange: number | null; reportDataType: ReportDataType };

/** As the form sends them. It lets much be missing: then the refusal says what. */
export function jobSettingsIn(state: State, given: unknown): JobSettings {
  // Both arrive as text. Anything but exactly "true" leaves the patients out.
  const { reportDataType, includePatient } = texts(given, "reportDataType", "includePatient");
  const scope = {
    selectedCcgIds: idsIn(state, "ccg", textList(given, "selectedCcgIds")),
    selectedServiceIds: idsIn(state, "service", textList(given, "selectedServiceIds")),
    selectedPracticeIds: idsIn(state, "practice", textList(given, "selectedPracticeIds")),
    includePatient: includePatient === "true",
  };
  // Counted after idsIn has dropped what no longer exists, so a report whose organisations are all
  // gone is refused as well. Groups alone are not enough.
  if (scope.selectedServiceIds.length + scope.selectedPracticeIds.length === 0) incomplete("Please select a service.");
  // Evaluated from top to bottom, so a form with several gaps is refused for the first one only:
  // delivery before schedule, report type last.
  return {
    ...scope,
    ...deliveryIn(given),
    ...scheduleIn(given),
    reportDataType: typeIn(reportDataType) ?? incomplete("Please select a report type."),
  };
}

const typeIn = optional(
  oneOf<ReportDataType>(
    ...(["VisitsClicksOnSignposting", "CompleteIncompleteCases", "CompleteIncompleteCasesByCompletionDate"] as const),
    ...(["CallsNotConnectedOnFirstAttempt", "CallsFailed", "CasesBySpecialist", "CasesByPractice"] as const),
    ...(["UserRating", "UserReport"] as const),
  ),
);

function incomplete(message: string): never {
  // Since it returns never, callers can use it after "return" or "??" and the compiler knows that
  // the value exists afterwards.
  throw new Refusal(400, message);
}

/** What does not exist any more is left out; a practice of two groups can come twice. */
const idsIn = ({ organisations }: State, kind: OrganisationKind, given: string[]): number[] =>
  [...new Set(given.map(Number))].filter((id) => organisations.find({ kind, id }));

/**
 * Own keys only: a text such as "toString" is found on every object, and would pass a test with
 * "in".
 */
const hasDelivery = (method: string): method is keyof typeof DELIVERIES => Object.hasOwn(DELIVERIES, method);

function deliveryIn(given: unknown): Delivery {
  const { communicationMethod, confirmEmail } = texts(given, "communicationMethod", "confirmEmail");
  if (!hasDelivery(communicationMethod)) return incomplete("Please select a communication method.");
  if (communicationMethod === "Email") {
    // Addresses are trimmed and put in lower case before the Set sees them, so two spellings of
    // one address lead to one mail. A single bad address refuses the whole form.
    const emails = [...new Set(textList(given, "emails").map(secureAddress))];
    return emails.length > 0 ? { communicationMethod, emails } : incomplete("Please add an email address.");
  }
  const address = texts(given, ...DELIVERIES[communicationMethod]) as Address;
  // Every field of the chosen way must be filled, apart from those in OPTIONAL. MESH passes
  // without meshOdsCode, but not without meshSubject.
  const isWhole = Object.entries(address).every(([name, value]) => value || OPTIONAL.includes(name));
  if (!isWhole) return incomplete(`Please fill in the settings for ${communicationMethod}.`);
  // Null emails make recipientsOf fall back to confirmEmail, which therefore has to be a valid
  // address here.
  return { communicationMethod, ...address, emails: null, confirmEmail: secureAddress(confirmEmail) };
}

/** The client knows this refusal by its words. */
const secureAddress = (given: string): string =>
  isSecureAddress(given) ? given.trim().toLowerCase() : incomplete("invalid email");

/** How often at most a repeated report is sent, and how far back it goes. */
const MOST = { Days: 90, Weeks: 52, Months: 12 };
/** For what is not sent every day. */
const MOST_DAYS = 365;
const LONGEST_PERIOD = 366;
/**
 * Days of the week run from 1 to 7. Days of the month stop at 28, which every month has. The 0 is
 * not used for a check, as daily reports skip it.
 */
const LAST_SEND_DAY = { Days: 0, Weeks: 7, Months: 28 };

function scheduleIn(given: unknown): Schedule & Pick<JobSettings, "fromDate" | "toDate" | "dateRange"> {
  const fields = texts(given, "dateType", "cadence", "sendDate", "sendDay", "fromDate", "toDate", "dateRange");
  // The cast proves nothing yet; the test against the keys of MOST below does.
  const dateType = fields.dateType as ReportDateType;
  if (dateType === "OneTime") return singleReport(fields);
  if (!Object.hasOwn(MOST, dateType)) return incomplete("Please select how often the report is to be sent.");
  // Empty or wordy input becomes NaN, which fails both comparisons in isFrom and so is refused by
  // the checks that follow.
  const [cadence, sendDay, dateRange] = [fields.cadence, fields.sendDay, fields.dateRange].map((typed) =>
    Number.parseInt(typed, 10),
  ) as [number, number, number];
  if (!isFrom(1, cadence, MOST[dateType])) incomplete(`Please type how often, from 1 to ${MOST[dateType]}.`);
  const isDaily = dateType === "Days";
  if (!isDaily && !isFrom(1, sendDay, LAST_SEND_DAY[dateType])) incomplete("Please select the day to send the report.");
  // A daily report may look back up to 90 days, one sent every second day up to 365. Weekly ones
  // reach 52 weeks and monthly ones 12 months, whatever their cadence.
  const furthest = isDaily && cadence > 1 ? MOST_DAYS : MOST[dateType];
  // Weeks and months may go down to -1, which leaves room for values that are no amounts; daily
  // reports need at least 1.
  if (!isFrom(isDaily ? 1 : -1, dateRange, furthest)) incomplete("Please select the reporting period.");
  return { dateType, cadence, sendDay: isDaily ? null : sendDay, dateRange };
}

const isFrom = (least: number, value: number, most: number): boolean => value >= least && value <= most;

function singleReport({ sendDate, fromDate, toDate }: Record<"sendDate" | "fromDate" | "toDate", string>) {
  // Strict parsing: a text that does not match SHOWN_DATE exactly becomes an invalid day instead
  // of a guessed one.
  const [sent, from, to] = [sendDate, fromDate, toDate].map((day) => dayjs(day, SHOWN_DATE, true)) as [
    Dayjs,
    Dayjs,
    Dayjs,
  ];
  if (!sent.isValid()) incomplete("Please select the day to send the report.");
  // The period must be over before the day of sending. From 1 to 31 January the difference is 30,
  // which is fine for a report sent on 1 February, but not for one sent on 31 January. An end
  // before the start gives a negative difference and fails; an invalid end fails in isBefore.
  const isPeriod = from.isValid() && to.isBefore(sent) && isFrom(0, to.diff(from, "day"), LONGEST_PERIOD);
  if (!isPeriod) incomplete("Please select a reporting period of up to 366 days before the report is sent.");
  return { dateType: "OneTime" as const, sendDate, fromDate, toDate, dateRange: null };
}
