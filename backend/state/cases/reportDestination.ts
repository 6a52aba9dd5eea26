import type { CaseRecord } from "../../../src/js/common/records/cases/CaseRecord";
import type {
  ReportAddress,
  ReportDestination,
  SummaryDecision,
} from "../../../src/js/common/records/cases/ReportDestination";
import { jsonIn, texts } from "../../fields";
import type { State } from "../State";
import type { Case } from "./Case";

const DECISIONS: SummaryDecision[] = ["PatientPractice", "SelectedPractice", "ReferrerMailbox", "ReferrerPractice"];

/** Where the referrer's request wants the report to go. */
export function destinationIn(body: unknown): ReportDestination {
  const { summaryMailbox, summaryDecision } = texts(body, "summaryMailbox", "summaryDecision");
  const { sendReportToPatientViaSms } = texts(body, "sendReportToPatientViaSms");
  const { selectedSendToPracticeId } = texts(body, "selectedSendToPracticeId");
  const { email, decision } = addressOf({ email: summaryMailbox, decision: summaryDecision }) ?? {};
  return {
    summaryMailbox: email ?? null,
    summaryDecision: decision ?? null,
    optionalSummaryDecisions: listIn(body, "optionalSummaryDecisions").flatMap((entry) => addressOf(entry) ?? []),
    sendReportToPatientViaSms: sendReportToPatientViaSms === "true",
    selectedSendToPracticeId: Number(selectedSendToPracticeId) || null,
    externalHospitalEmails: listIn(body, "externalHospitalEmails").filter((entry) => typeof entry === "string"),
  };
}

export function describeDestination(
  { organisations }: State,
  { destination, patient }: Case,
): Pick<
  CaseRecord,
  | "summaryMailbox"
  | "summaryDecision"
  | "optionalSummaryDecisions"
  | "selectedSendToPractice"
  | "sendReportToPatientViaSms"
  | "patientPhoneNumber"
> {
  const { summaryMailbox, summaryDecision, optionalSummaryDecisions, sendReportToPatientViaSms } = destination;
  const practice = organisations.find({ kind: "practice", id: Number(destination.selectedSendToPracticeId) });
  return {
    summaryMailbox,
    summaryDecision,
    optionalSummaryDecisions: optionalSummaryDecisions?.map(({ decision, email }) => ({
      decision: { name: decision },
      email,
    })),
    selectedSendToPractice: practice && { id: practice.id, name: practice.name, address: practice.address },
    sendReportToPatientViaSms,
    patientPhoneNumber: sendReportToPatientViaSms ? patient.details.phoneNumber : undefined,
  };
}

/** Lists of a request that come as one JSON text. */
function listIn(body: unknown, name: string): unknown[] {
  const list = jsonIn(texts(body, name)[name] ?? "");
  return Array.isArray(list) ? list : [];
}

function addressOf(entry: unknown): ReportAddress | undefined {
  const { email, decision: name } = texts(entry, "email", "decision");
  const decision = DECISIONS.find((known) => known === name);
  return email && decision ? { email, decision } : undefined;
}
