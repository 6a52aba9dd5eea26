import type {
  InboxCounts,
  InboxListAnswer,
  InboxListFilter,
  InboxListType,
  ServiceInboxEntry,
} from "../../../src/js/common/records/ServiceInbox";
import { describeClinician } from "../people/clinicianRecord";
import type { Person } from "../people/people";
import type { State } from "../State";
import type { Choice } from "../services/choice";
import type { Service } from "../services/services";
import type { Case } from "./Case";
import type { Report } from "./Exchange";
import { written } from "./exchangeRecord";
import { isAmong, isFound, isUrgent, isWithin } from "./listFilters";
import { REDIRECT } from "./reporting";
import { describeForSpecialists, postedDate } from "./specialistRecord";

const HOUR = 60 * 60_000;

/** As the filter by type names them. */
type InboxCaseType = "DEVEDUDE" | "EMAIL" | "PatientQuestionnaire" | "CALL" | "VIDEO" | "ERS";

/** What is null or absent restricts nothing. */
export type InboxFilter = Pick<InboxListFilter, "listType" | "sortBy"> & Partial<InboxListFilter>;

type Row = {
  consultation: Case;
  /** Where it is; of what the service has reported on, where it was then. */
  choice: Choice;
  /** Who holds it, or has reported. */
  specialist?: Person;
  posted: number;
  report?: Report;
};

/** A list in which managers find their service's cases, and one page of it. */
export function listInbox(
  state: State,
  viewer: Person,
  service: Service,
  filter: InboxFilter,
  pageOf: (rows: Row[]) => Row[],
): InboxListAnswer {
  const offered = rowsUnder(state, service, { ...filter, selectedPathwayIds: null });
  const pathways = offered.flatMap(({ choice: { pathway } }) => pathway ?? []);
  const rows = offered.filter((row) => isOn(row, filter.selectedPathwayIds));
  // Managers look up what is new there, and can't sort it.
  rows.sort(filter.listType === "completed" ? (a, b) => completed(b) - completed(a) : ORDERS[filter.sortBy]);
  return {
    cases: pageOf(rows).map((row) => describeRow(state, viewer, row)),
    count: rows.length,
    pathways: [...new Map(pathways.map(({ id, name }) => [id, { id, name }])).values()],
  };
}

/** How many cases each list would hold under the filter of one. */
export function countInbox(state: State, service: Service, filter: InboxFilter): InboxCounts {
  const count = (listType: InboxListType) => rowsUnder(state, service, { ...filter, listType }).length;
  return { sharedCount: count("shared"), worklistCount: count("worklist"), ersCount: count("ers") };
}

const completed = ({ report }: Row) => report?.entry.at ?? 0;

const ORDERS: Record<InboxListFilter["sortBy"], (a: Row, b: Row) => number> = {
  dateCreated: (a, b) => a.posted - b.posted,
  dateUpdated: (a, b) => b.consultation.updated - a.consultation.updated,
  latestCase: (a, b) => b.posted - a.posted,
  urgent: (a, b) => Number(isUrgent(b.choice)) - Number(isUrgent(a.choice)) || a.posted - b.posted,
};

function rowsUnder(state: State, service: Service, filter: InboxFilter): Row[] {
  return state.cases
    .list()
    .flatMap((consultation) => rowOf(state, service, filter.listType, consultation) ?? [])
    .filter((row) => isSelected(row, filter) && isOn(row, filter.selectedPathwayIds));
}

/** A case that was passed on is completed for the service that has done so. */
function rowOf(state: State, service: Service, list: InboxListType, consultation: Case): Row | undefined {
  const { choice, specialist, exchange, isUnclaimed, stage, stageAtService } = consultation;
  const isHere = choice?.service.id === service.id;
  const report = exchange.reports.findLast((each) => each.choice.service.id === service.id);
  const isListed = {
    shared: isHere && isUnclaimed,
    worklist: isHere && specialist !== undefined && stageAtService === "outstanding",
    ers: exchange.ersReferral !== undefined && (isHere || report !== undefined),
    completed: report !== undefined && (!isHere || stage === "completed"),
  }[list];
  const isReported = report && (list === "completed" || list === "ers");
  const place = isReported ? report.choice : choice;
  if (!isListed || !place) return undefined;
  const posted = postedDate(state, consultation);
  return { consultation, choice: place, specialist: isReported ? report.entry.person : specialist, posted, report };
}

const isOn = ({ choice }: Row, pathwayIds: InboxFilter["selectedPathwayIds"]) =>
  isAmong(pathwayIds, choice.pathway?.id);

function isSelected({ consultation, specialist, posted }: Row, filter: InboxFilter): boolean {
  const { searchKey = "", from, to, types, selectedSpecialistIds, submissionStart, submissionEnd } = filter;
  const { ubrn, status } = consultation.exchange.ersReferral ?? {};
  const hours = Math.floor((Date.now() - posted) / HOUR);
  return (
    (isFound(consultation, searchKey) || ubrn?.replaceAll(" ", "") === searchKey.replaceAll(" ", "")) &&
    isWithin(posted, from, to) &&
    hours >= (submissionStart ?? 0) &&
    hours <= (submissionEnd ?? hours) &&
    isAmong(types, kindOf(consultation)) &&
    (!specialist || isAmong(selectedSpecialistIds, specialist.id)) &&
    (!status || isAmong(filter.ersStatuses, status))
  );
}

function kindOf({ type, choice, questionnaire, exchange }: Case): InboxCaseType {
  if (exchange.ersReferral) return "ERS";
  if (choice?.service.isExternal) return "EMAIL";
  if (questionnaire) return "PatientQuestionnaire";
  return type === "CALL" || type === "VIDEO" ? type : "DEVEDUDE";
}

function describeRow(state: State, viewer: Person, row: Row): ServiceInboxEntry {
  const { consultation, choice, specialist, posted, report } = row;
  const described = describeForSpecialists(state, viewer, consultation);
  const { id, type, subType, patient, doctor, departmentId } = described;
  const { summary, request, clarified, responses, lastResponder } = described;
  const { ersReferral, draft } = consultation.exchange;
  const outcome = report ? (report.outcome ?? (report.redirection && REDIRECT)) : draft?.content.outcome;
  return {
    id,
    type,
    subType: choice.service.isExternal ? "Email" : subType,
    ersStatus: ersReferral?.status,
    ersReferralUbrn: ersReferral?.ubrn,
    patient,
    doctor,
    specialist: specialist && describeClinician(state, specialist),
    departmentId,
    postedDate: posted,
    lastUpdated: written(consultation.updated),
    completedDate: report?.entry.at ?? null,
    pathway: choice.pathway?.name,
    triageHub: choice.triageHub?.name,
    pathwayUrgent: choice.pathway?.urgent === true,
    triageHubUrgent: choice.triageHub?.urgent === true,
    latestOutcome: outcome ? { name: outcome.name } : null,
    summary,
    request,
    clarified,
    responses,
    lastResponder,
  };
}
