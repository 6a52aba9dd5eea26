/*
 * Works out which recipients the report page lists. Each possible recipient is a fixed row whose
 * value is text if it applies and something else if not, and the last step keeps the rows with
 * text in their fixed order.
 */
import type { CaseRecord } from "../../records/cases/CaseRecord";
import type { SummaryDecision } from "../../records/cases/ReportDestination";

/** Enough to recognise one's own address. */
export function hideEmail(text: string): string {
  const at = text.indexOf("@");
  return at < 0 ? text : `********${text.slice(at)}`;
}

/** Who got a copy of the report, each with a label. */
export function recipientsOf(call: CaseRecord): [label: string, value: string][] {
  const { summaryDecision, selectedSendToPractice } = call;
  const optionalSummaryDecisions = call.optionalSummaryDecisions ?? [];
  const ccEmailAddresses = call.ccEmailAddresses ?? [];
  const decisionFor = (name: SummaryDecision) =>
    optionalSummaryDecisions.find(({ decision }) => decision?.name === name);
  const isSentTo = (name: SummaryDecision): boolean => summaryDecision === name || decisionFor(name) !== undefined;
  // The address kept with an optional decision goes before the summary mailbox, which counts only
  // if this is the main decision.
  const addressFor = (name: SummaryDecision) =>
    decisionFor(name)?.email ?? (summaryDecision === name && call.summaryMailbox);
  const patient = call.patient?.patientRecord;
  const mailbox = addressFor("ReferrerMailbox");
  /** Named only where it got the report: that may have gone to the one before. */
  const patientsPractice = () => {
    const { registeredPractice, registeredPracticeMailbox, registeredPracticeAddress } = patient ?? {};
    const address = addressFor("PatientPractice");
    if (address && address !== registeredPracticeMailbox) return hideEmail(address);
    return (
      registeredPractice && registeredPracticeMailbox && `${registeredPractice} ${registeredPracticeAddress ?? ""}`
    );
  };
  const phone = call.subType === "PatientQuestionnaire" ? call.questionnaire?.phoneNumber : call.patientPhoneNumber;

  const recipients: [label: string, value: string | false | null | undefined][] = [
    ["Referrer's inbox in Vornalix ", ""],
    [
      "Requesting unit: ",
      isSentTo("ReferrerPractice") && `${call.practice ?? ""} ${call.doctor?.practice?.address ?? ""}`,
    ],
    ["Patient's registered GP practice: ", isSentTo("PatientPractice") && patientsPractice()],
    [
      "Another GP practice: ",
      selectedSendToPractice && `${selectedSendToPractice.name ?? ""} ${selectedSendToPractice.address ?? ""}`,
    ],
    ["Referrer's registered email: ", mailbox && hideEmail(mailbox)],
    ["Patient via SMS: ", call.sendReportToPatientViaSms && (phone ?? "")],
    ["Email accounts: ", ccEmailAddresses.length > 0 && ccEmailAddresses.map(hideEmail).join(", ")],
  ];
  // Tests for a string and not for truth, because an empty value is still a recipient: the inbox
  // row has "", and so has the SMS row when no phone number is known.
  return recipients.flatMap(([label, value]) => (typeof value === "string" ? [[label, value]] : []));
}
