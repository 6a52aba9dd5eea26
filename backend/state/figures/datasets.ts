/*
 * Turns counted cases into a CSV file, keeps it in the state under a random code and mails its
 * orderer a link that ends in this code. A list of columns drives the whole table: headings and
 * cells are both read from it, so they cannot get out of step. Two further columns, for NHS
 * numbers and for links to reports, are added on request. What the orderer may read of each case
 * limits the NHS number and the free text of the complaint.
 */
import { TYPE_LABELS } from "../../../src/js/common/records/figures/ConsultationType";
import { formatNHSNumber } from "../../../src/js/common/utils/cases/formatNHSNumber";
import type { Upload } from "../../fields";
import { isReader } from "../cases/caseAccess";
import { csvFile } from "../files/csvFile";
import type { OrganisationKey } from "../people/organisations";
import type { Person } from "../people/people";
import type { State } from "../State";
import { randomToken } from "../secrets";
import { describeFacts } from "./analyticsRow";
import type { CountedCase } from "./countedCases";

/**
 * A cell reads either the facts prepared for the case or the counted case itself, for what the
 * facts do not hold.
 */
type Column = readonly [
  heading: string,
  cell: (facts: ReturnType<typeof describeFacts>, counted: CountedCase) => unknown,
];

/**
 * The order here is that of the columns in the file. A new column needs just an entry with its
 * heading and cell.
 */
const COLUMNS: Column[] = [
  ["Case ID", ({ id }) => id],
  ["Date of Call Initiated", ({ callInitiatedDate }) => callInitiatedDate],
  ["Time of Call Initiated", ({ callInitiatedTime }) => callInitiatedTime],
  ["Local Patient Identifier", ({ patientId }) => patientId],
  ["Age of Patient (at time of call)", ({ age }) => age],
  ["Case Type", (_, { type }) => TYPE_LABELS[type]],
  ["Requesting Organisation", ({ callerPracticeName }) => callerPracticeName],
  ["CCG of the Requesting Organisation", ({ parentPracticeCcgName }) => parentPracticeCcgName],
  ["CCG of the Service", ({ parentServiceCcgName }) => parentServiceCcgName],
  ["Name of Caller", ({ callerFullName }) => callerFullName],
  ["Name of Specialist", ({ specialistFullName }) => specialistFullName],
  ["Service", ({ service }) => service],
  ["Pathway", ({ pathway }) => pathway],
  ["Triage Hub", ({ triageHub }) => triageHub],
  ["Presenting Complaint Free Text", ({ complaintFreeText }) => complaintFreeText],
  ["Time Waiting (secs)", ({ waitingTime }) => waitingTime],
  ["Answered Call Length (secs)", ({ durationTime }) => durationTime],
  ["Report Sent", (_, { consultation }) => consultation.exchange.deliveries.length],
  ["Specialist Outcome", ({ specialistOutcome }) => specialistOutcome],
  ["Caller Star Rating", ({ rating }) => rating],
  ["Patient's registered practice", ({ registeredPracticeOdsCode }) => registeredPracticeOdsCode],
  ["e-RS UBRN", ({ ERS_UBRN }) => ERS_UBRN],
  ["e-RS submission date", ({ ERS_release_date }) => ERS_release_date],
];

/** Of the patients whose cases the orderer could open. */
const nhsNumbersFor = (state: State, orderer: Person): Column => [
  "NHS Number",
  (_, { consultation }) => {
    const { details, nhsNumber } = consultation.patient;
    // Both must hold: the patient's details are verified, and the orderer is a reader of this
    // case. Otherwise the cell stays undefined while its column remains, so rows keep their
    // length.
    const isKnown = details.type === "Verified" && isReader(state, orderer, consultation);
    return isKnown ? formatNHSNumber(nhsNumber) : undefined;
  },
];

/**
 * Orderer and organisation are kept beside the file, so that whoever hands it out can tell for
 * whom and for which figures it was made.
 */
export type Dataset = { orderer: Person; organisation: OrganisationKey; upload: Upload };

type Options = {
  /** For whose figures it was ordered. */
  organisation: OrganisationKey;
  /**
   * Adds the column as a whole; each case is still checked on its own.
   */
  includesNhsNumber: boolean;
  /** Where its orderer reads a case's report. */
  reportAddress?: (caseId: number) => string;
};

/** The table of cases with all its pages. It waits for its orderer, who hears of it by e-mail. */
export function mailDataset(
  state: State,
  orderer: Person,
  cases: CountedCase[],
  { organisation, includesNhsNumber, reportAddress }: Options,
): void {
  // A case without a report gets no link.
  const links: Column = [
    "Case Report",
    (_, { consultation: { id, exchange } }) => exchange.report && reportAddress?.(id),
  ];
  // The optional columns come last, so the 23 fixed ones keep their places; with both there are
  // 25.
  const columns = [
    ...COLUMNS,
    ...(includesNhsNumber ? [nhsNumbersFor(state, orderer)] : []),
    ...(reportAddress ? [links] : []),
  ];
  const rows = cases.map((each) => {
    // Described once per case and shared by its cells, as this looks up services, organisations
    // and call times. The orderer is passed as the viewer, which leaves out the complaint where
    // they are no reader.
    const facts = describeFacts(state, orderer, each);
    return columns.map(([, cell]) => cell(facts, each));
  });
  const headings = columns.map(([heading]) => heading);
  // The same code is the key of the stored file and the end of the link, so the two have to stay
  // alike.
  const code = randomToken();
  // The file is made and stored before the mail is sent, so the link already has something to lead
  // to. It holds the cases as they are now; later changes to them do not reach it.
  state.datasets.set(code, { orderer, organisation, upload: csvFile("Cases.csv", headings, rows) });
  state.outbox.send({
    by: "email",
    to: orderer.username,
    subject: "Your dataset is ready",
    text: "The cases that you asked for can be downloaded as long as you are signed in. The link is for you alone.",
    link: `/datasets/${code}`,
  });
}
