/*
 * Builds the CSV file of a report from the current cases or members of its organisations. The due
 * time is turned into a period, the organisations are split into those still in the chosen groups
 * and those that have left, and tableOf makes headings and rows for the former. Three kinds of
 * table exist: people, ratings and cases. For cases, CASE_REPORTS says which are listed and which
 * columns are added, so a new case report needs only an entry there and its name in the type.
 */
import dayjs from "dayjs";
import type {
  ReportDataType,
  ScheduledReportConfig,
} from "../../../../src/js/common/records/administration/ScheduledReportConfig";
import { TYPE_LABELS } from "../../../../src/js/common/records/figures/ConsultationType";
import { formatNHSNumber } from "../../../../src/js/common/utils/cases/formatNHSNumber";
import { persist } from "../../../../src/js/common/utils/store/persistent";
import { ISO_DATE, SHOWN_DATE } from "../../../../src/js/common/utils/times/dates";
import { getConfigPeriod } from "../../../../src/js/common/utils/times/getConfigPeriod";
import type { Upload } from "../../../fields";
import { latestFirst } from "../../cases/caseTable";
import { written } from "../../cases/exchangeRecord";
import { callsBeforeWriting } from "../../figures/callsBeforeWriting";
import {
  type CountedCase,
  countedCases,
  isCall,
  isCompletedIn,
  isOpenAfter,
  isReceivedIn,
  type Period,
  specialistOf,
  talkOf,
} from "../../figures/countedCases";
import { averageRating, isUnconnected } from "../../figures/monthlyAverages";
import { csvFile } from "../../files/csvFile";
import type { Organisation } from "../../people/organisations";
import type { State } from "../../State";
import type { Choice } from "../../services/choice";
import { isInOtherGroup, organisationsOf } from "./describeJob";
import type { ReportJob } from "./ReportJobs";

/** A table for the period that ends when the report is due. */
export function reportFile(state: State, { id, settings }: ReportJob, due: number): Upload {
  // Reckoned from the due time, not from now: a run that is repeated or confirmed late covers the
  // same days as it would have on time. The days come back as text and are parsed strictly.
  const [first, last] = getConfigPeriod(persist<ScheduledReportConfig>(settings), dayjs(due)).map((day) =>
    dayjs(day, SHOWN_DATE, true),
  ) as [dayjs.Dayjs, dayjs.Dayjs];
  // The last day belongs to the period, so the end is the midnight after it: 1 to 31 January runs
  // up to 1 February, 0:00.
  const period = { from: first.valueOf(), to: last.add(1, "day").valueOf() };
  const organisations = organisationsOf(state, settings);
  // Organisations that have left the groups give no figures, only a line at the end that says so.
  // In a table of five columns that line has the name, the note and three empty cells.
  const gone = organisations.filter((each) => isInOtherGroup(state, settings, each));
  const present = organisations.filter((each) => !gone.includes(each));
  const { headings, rows } = tableOf(state, settings, present, period);
  // As many cells as in all other rows: machines read these files, too.
  const notes = gone.map((each) => headings.map((_, column) => [each.name, "Belongs to another group now"][column]));
  const name = `Report ${id} ${first.format(ISO_DATE)} to ${last.format(ISO_DATE)}.csv`;
  return csvFile(name, headings, [...rows, ...notes]);
}

type Table = { headings: string[]; rows: unknown[][] };

function tableOf(
  state: State,
  { reportDataType, includePatient }: ReportJob["settings"],
  organisations: Organisation[],
  period: Period,
): Table {
  // Shows who is a member now; the period appears in the name of the file alone.
  if (reportDataType === "UserReport") return tableOfPeople(state, organisations);
  const received = (organisation: Organisation) =>
    countedCases(state, organisation, { training: false }).filter((each) => isReceivedIn(period, each));
  if (reportDataType === "UserRating") {
    const rows = organisations.map((organisation) => {
      // Cases without a rating go first, so that the number and the average rest on the same
      // cases. Where there is no average, the cell stays empty.
      const rated = received(organisation).filter(({ rating }) => rating);
      return [organisation.name, rated.length, averageRating(rated)?.toFixed(1)];
    });
    return { headings: ["Organisation", "Ratings", "Average (out of 5)"], rows };
  }
  const { isListed, columns } = CASE_REPORTS[reportDataType];
  // Headings and cells both come from this list, which keeps them in step. CasesByPractice with
  // patients gives Organisation, Case ID, Case Type, Received, Practice, Status, Completed, NHS
  // Number.
  const all = [...COLUMNS, ...columns, ...(includePatient ? [NHS_NUMBER] : [])];
  // For failed calls, those from before a case was continued in writing are added; the other
  // reports take the counted cases alone.
  const cases = (organisation: Organisation) => [
    ...countedCases(state, organisation, { training: false }),
    ...(reportDataType === "CallsFailed" ? callsBeforeWriting(state, organisation, { training: false }) : []),
  ];
  // Sorted within each organisation, not over the whole table. filter has already made a new
  // array, so sorting in place leaves the source as it is.
  const rows = organisations.flatMap((organisation) =>
    cases(organisation)
      .filter((each) => isListed(period, each))
      .sort(latestFirst)
      .map((each) => [organisation.name, ...all.map(([, cell]) => cell(each))]),
  );
  return { headings: ["Organisation", ...all.map(([heading]) => heading)], rows };
}

type Column = readonly [heading: string, cell: (each: CountedCase) => unknown];

const COLUMNS: Column[] = [
  ["Case ID", ({ consultation }) => consultation.id],
  ["Case Type", ({ type }) => TYPE_LABELS[type]],
  ["Received", ({ received }) => written(received)],
];

/**
 * A patient who is not verified keeps their row, with an empty cell instead of the number.
 */
const NHS_NUMBER: Column = [
  "NHS Number",
  ({ consultation: { patient } }) =>
    patient.details.type === "Verified" ? formatNHSNumber(patient.nhsNumber) : undefined,
];

type CaseReport = { isListed: (period: Period, each: CountedCase) => boolean; columns: Column[] };

const COMPLETION: Column[] = [
  ["Status", ({ isOpen }) => (isOpen ? "Incomplete" : "Complete")],
  ["Completed", ({ completed }) => completed && written(completed)],
];

/**
 * Leaves out cases that are closed but have no time of completion: they are neither open nor
 * complete.
 */
const isAnswerable = (period: Period, each: CountedCase): boolean =>
  isReceivedIn(period, each) && (each.isOpen || each.completed !== undefined);

/** Each once, however often the referrer tried. */
const CALLED: Column = [
  "Specialists Called",
  ({ consultation }) => {
    // Goes through every attempt of every ring; attempts without a person fall away. The Set then
    // keeps one entry for each person, not for each name, so two people with the same name both
    // appear.
    const called = consultation.calls.rings.flatMap(({ attempts }) => attempts.flatMap(({ person }) => person ?? []));
    return [...new Set(called)].map(({ fullname }) => fullname).join(", ");
  },
];

/** What was talked about at another service came here in writing. What nobody has answered may go on so, too. */
const hasRungHere = (each: CountedCase): boolean =>
  each.consultation.calls.ring?.ended !== undefined && (isCall(each) || !talkOf(each.consultation));

/** Whoever was rung first, alone or among others, took the call. For a call-back nobody is rung. */
function isConnectedAtFirst({ consultation }: CountedCase): boolean {
  // Later rings do not count, even if somebody answered them.
  const { attempts = [], ended } = consultation.calls.rings[0] ?? {};
  // With no attempts at all, the call counts as connected only if a specialist claimed the case.
  if (attempts.length === 0) return ended?.event === "specialist_claim_case";
  // Those rung together share the same start. If two are rung at 10:00 and one of them accepts,
  // the call was connected at first; if a third, rung at 10:02, accepts instead, it was not.
  return attempts.some(({ since, outcome }) => since === attempts[0]?.since && outcome === "Accepted");
}

const namesOf = ({ service, pathway, triageHub }: Choice): string =>
  [service, pathway, triageHub].flatMap((node) => node?.name ?? []).join(", ");

/**
 * The Record type demands an entry for each report type about cases, so the compiler points here
 * when one is added.
 */
const CASE_REPORTS: Record<Exclude<ReportDataType, "UserReport" | "UserRating">, CaseReport> = {
  VisitsClicksOnSignposting: {
    isListed: (period, each) => isReceivedIn(period, each) && each.consultation.signpostedBy !== undefined,
    columns: [["Signposted By", ({ consultation: { signpostedBy } }) => signpostedBy && namesOf(signpostedBy)]],
  },
  CompleteIncompleteCases: { isListed: isAnswerable, columns: COMPLETION },
  CompleteIncompleteCasesByCompletionDate: {
    // The time of receipt is not asked for: a case received in December and completed in January
    // can stand in the January table here, but not in that of CompleteIncompleteCases.
    isListed: (period, each) => isCompletedIn(period, each) || isOpenAfter(period, each),
    columns: COMPLETION,
  },
  CallsNotConnectedOnFirstAttempt: {
    // The order of the last two tests matters for the meaning: without hasRungHere, cases in which
    // nobody was called would be listed as not connected.
    isListed: (period, each) => isReceivedIn(period, each) && hasRungHere(each) && !isConnectedAtFirst(each),
    columns: [CALLED],
  },
  CallsFailed: { isListed: (period, each) => isReceivedIn(period, each) && isUnconnected(each), columns: [CALLED] },
  CasesBySpecialist: {
    isListed: isAnswerable,
    columns: [["Specialist", (each) => specialistOf(each)?.fullname], ...COMPLETION],
  },
  CasesByPractice: {
    isListed: isAnswerable,
    columns: [["Practice", ({ consultation }) => consultation.patient.practice.name], ...COMPLETION],
  },
};

/**
 * The order here is that within a cell: somebody with isAdmin and isDoctor is shown as "Clinician,
 * Manager".
 */
const ROLES = {
  isDoctor: "Clinician",
  isSpecialist: "Specialist",
  isSecretary: "Secretary",
  isDoctorAssistant: "Assistant",
  isAdmin: "Manager",
} as const;

/** Those who have set up their accounts. */
function tableOfPeople({ memberships }: State, organisations: Organisation[]): Table {
  const rows = organisations.flatMap((organisation) =>
    memberships.at(organisation).flatMap(({ person, roles }) => {
      // An empty array removes the row in flatMap. Somebody who belongs to two of the
      // organisations gets a row for each.
      if (!person.isOnboarded) return [];
      const held = Object.entries(ROLES).filter(([role]) => roles[role as keyof typeof ROLES]);
      return [[organisation.name, held.map(([, name]) => name).join(", "), person.fullname, person.username]];
    }),
  );
  return { headings: ["Organisation", "Role", "Name", "E-mail"], rows };
}
