import type { Id } from "../people/UserRecord";

export type ReportDataType =
  | "VisitsClicksOnSignposting"
  | "CompleteIncompleteCases"
  | "CallsNotConnectedOnFirstAttempt"
  | "CallsFailed"
  | "CasesBySpecialist"
  | "CasesByPractice"
  | "UserRating"
  | "UserReport"
  | "CompleteIncompleteCasesByCompletionDate";

export type ReportDateType = "OneTime" | "Days" | "Weeks" | "Months";

export type ReportDelivery = "Email" | "MESH" | "SFTP/HSCN" | "SFTP" | "DLPReport";

/** A service with its hospital, or a practice with its commissioning group. */
export type ReportedOrganisation = { id: Id; name: string; parentName: string };

/** Over whom a report goes. */
export type ReportScope = {
  ccgs: { id: Id; name: string }[];
  selectedCcgIds: Id[];
  selectedServiceIds: Id[];
  selectedPracticeIds: Id[];
  hospitalDepartments: ReportedOrganisation[];
  practices: ReportedOrganisation[];
};

/** A report that the server makes and sends by itself. While it is being set up, anything may be missing. */
export type ScheduledReportConfig = Partial<ReportScope> & {
  /** Absent until it is stored. */
  id?: Id;
  reportDataType?: ReportDataType;
  /** It holds NHS numbers. */
  includePatient?: boolean;
  communicationMethod?: ReportDelivery;
  /** Its recipients, by e-mail only. */
  emails?: string[] | null;
  meshMailboxId?: string;
  meshWorkflowId?: string;
  meshSubject?: string;
  meshOdsCode?: string;
  sftpIp?: string;
  sftpPort?: string;
  sftpUsername?: string;
  sftpPwd?: string;
  sftpPath?: string;
  /** Who confirms every delivery but e-mail. */
  confirmEmail?: string;
  dateType?: ReportDateType;
  /** It is sent every so many days, weeks or months. What is typed stays a text. */
  cadence?: number | string | null;
  /** Of a single report, as DD/MM/YYYY. */
  sendDate?: string | null;
  /** From 1, Monday, to 7, or the day of the month up to 28. */
  sendDay?: number | null;
  /** The days that a single report covers, as DD/MM/YYYY. */
  fromDate?: string | null;
  toDate?: string | null;
  /** How far back a repeated one goes: -1 the previous week or month, 0 the present one, or a number of them. */
  dateRange?: number | string | null;
  /** The server alone says the rest. */
  lastSent?: string | number;
  nextSend?: string | number;
  confirmed?: boolean;
  /** Another one after each change. */
  version?: number;
};

export type ReportRecipientStatus = "Pending" | "Success" | "Failure";

/** One run of a scheduled report. */
export type ReportConfigRunRecord = {
  id: Id;
  dateCreated: string;
  method: string;
  /** Of older runs: their addresses, separated by commas. */
  email?: string | null;
  recordEmails?: { email: string; status?: ReportRecipientStatus; description?: string }[];
  /** Null when it is not known. */
  manually: boolean | null;
  /** Null while it is under way. */
  success: boolean | null;
  description?: string;
  /** Milliseconds. */
  spend?: number;
};

/** Whether the owner of an address has confirmed the report. */
export type ReportConfigEmailStatus = { email: string; confirmed: boolean; lastSent?: string };

/** A commissioning group with all that a report can go over. */
export type ReportCcg = {
  id: Id;
  name: string;
  hospitalDepartments?: ({ id: Id; name: string; hospitalId: Id; hospitalName: string } | null)[];
  practices?: { id: Id; name: string }[];
};
